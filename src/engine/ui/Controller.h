#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/HandlerList.h"
#include "engine/ui/Property.h"

namespace Engine::UI {

/// Switches a component between authored pages: each page shows some children and sets properties of others. What a
/// page has set goes back to its earlier value on a page that says nothing of it. Its component owns it.
class Controller final : public Object {
public:
    Controller(std::string name, std::vector<std::string> pages);

    const std::string& Name() const { return name_; }
    int PageCount() const { return static_cast<int>(pages_.size()); }
    /// -1 for an unknown name.
    int IndexOf(std::string_view page) const;

    int PageIndex() const { return page_; }
    const std::string& PageName() const { return pages_[page_]; }
    /// An unknown page changes nothing and writes a console line.
    void SetPage(int index);
    void SetPage(std::string_view name);

    /// Only on a real change, after the page has been applied.
    HandlerList<>& OnChanged() { return changed_; }

private:
    friend class Builder;
    friend class Button;

    struct Showing {
        Ref<Widget> target;
        std::vector<bool> onPage;
        bool hides = false;
    };
    struct Setting {
        Ref<Widget> target;
        const Property* property;
        std::vector<std::optional<PropertyValue>> onPage;
        std::optional<PropertyValue> replaced;
    };

    void AddShowing(Widget& target, int page);
    void AddSetting(Widget& target, const Property& property, int page, PropertyValue value);
    void Apply();
    void WritePage();

    std::string name_;
    std::vector<std::string> pages_;
    int page_ = 0;
    bool applying_ = false;
    std::vector<Showing> showings_;
    std::vector<Setting> settings_;
    HandlerList<> tiedButtons_;  // apart from the game's handlers, which it may clear
    HandlerList<> changed_;
};

}  // namespace Engine::UI
