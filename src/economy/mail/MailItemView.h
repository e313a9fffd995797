#pragma once

#include "core/ui/FairyItemBase.h"
#include "economy/MailProxy.h"

namespace Game {

/// A row of the mailbox: an envelope, the title, and whether the mail has been read.
class MailItemView final : public FairyItemBase {
public:
    /// Has the envelopes.
    static constexpr const char* PicturePackage = "Panel_UserView";

    void SetData(const MailInfo& mail);
    void InitComplete() override;

private:
    MailInfo mail_;
};

}  // namespace Game
