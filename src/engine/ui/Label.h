#pragma once

#include <string>
#include <string_view>

#include "engine/text/Format.h"
#include "engine/ui/Component.h"

namespace Engine::UI {

class Text;

/// A component with a title and an icon, which it passes on to its children "title" and "icon".
class Label : public Component {
public:
    const std::string& Title() const { return title_; }
    void SetTitle(std::string title);
    /// The title as it stands in the panel file.
    const std::string& AuthoredTitle() const { return authoredTitle_; }
    void SetAuthoredTitle(std::string title);
    /// Sets the title to the authored one with {0}, {1}… filled in.
    template <class... Args>
    void Format(const Args&... args) {
        SetTitle(Engine::Format(authoredTitle_, args...));
    }
    /// The text that shows the title, if there is one.
    Ref<Text> TitleText() const;

    /// An address such as "ui://Package/Item"; an empty one clears the icon.
    const std::string& Icon() const { return icon_; }
    void SetIcon(std::string address);

protected:
    void OnBuilt() override;
    void ShowTitle();
    virtual const std::string& ShownTitle() const { return title_; }

private:
    std::string title_, authoredTitle_, icon_;
};

}  // namespace Engine::UI
