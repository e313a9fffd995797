#pragma once

namespace Engine::UI {

class Widget;

/// Does what the player would do to leave the panel or window in front: clicks its topmost object that leads back and
/// lies open to a finger, or else touches the screen beside a popup. Where neither is, nothing happens.
void GoBack();

/// Panels say it with `back="true"`. An object without a size that leads back is for this key alone.
bool LeadsBack(const Widget& widget);
void SetLeadsBack(Widget& widget, bool leadsBack);

}  // namespace Engine::UI
