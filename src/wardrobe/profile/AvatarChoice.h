#pragma once

#include <string>
#include <vector>

#include "core/events/EventCenter.h"
#include "core/ui/FairyItemBase.h"
#include "engine/ui/List.h"
#include "engine/ui/Loader.h"
#include "userdata/records/PlayerRecords.h"

namespace Game {

/// One avatar or frame in its list.
class AvatarItem final : public FairyItemBase {
public:
    void SetData(const AvatarData& data, std::string picture);
    int ItmeId() const { return _itemId; }
    bool IsUnlocked() const { return isUnlocked_; }
    const std::string& Picture() const { return picture_; }

private:
    void InitComplete() override;

    int _itemId = 0;
    bool isUnlocked_ = true;
    std::string picture_;
};

/// One of the profile's two lists, with the large picture of what is chosen in it. The window owns it.
class AvatarChoice final : public Object {
public:
    /// The address of an id's picture; empty for an id without a row.
    using PictureOf = std::string (*)(int id);

    AvatarChoice(const Ref<UI::List>& list, const Ref<UI::Loader>& preview, PictureOf pictureOf, GameEvent<int> chosen);

    /// Chooses `currentId`, if it is listed, and tells of that as of any choice.
    void Fill(const RecordList<AvatarData>& datas, int currentId);

private:
    void OnRowClick(const UI::List::Row& row);
    void UpdateView();

    Ref<UI::List> list_;
    Ref<UI::Loader> preview_;
    PictureOf pictureOf_;
    GameEvent<int> chosen_;
    std::vector<Own<AvatarItem>> items_;
    int selected_ = -1;  ///< the last one that the player may have
};

}  // namespace Game
