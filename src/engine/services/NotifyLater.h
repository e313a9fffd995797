#pragma once

#include "engine/base/HandlerList.h"
#include "engine/base/Inbox.h"
#include "engine/services/Service.h"

namespace Engine {

/// Gives one of a service's own notices in a later frame, in the order of asking, unless the service is gone by then.
template <class... Args>
void NotifyLater(const OutsideService& service, const HandlerList<Args...>& notice, Args... args) {
    Inbox::Instance().Post(Bind(&service, [&notice, args...] { notice.Call(args...); }));
}

}  // namespace Engine
