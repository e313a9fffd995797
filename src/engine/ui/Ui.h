#pragma once

// The whole toolkit, for the source files of panels and windows.

#include "engine/ui/Button.h"
#include "engine/ui/Graph.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Packages.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Root.h"
#include "engine/ui/SkeletonLoader.h"
#include "engine/ui/Text.h"
#include "engine/ui/Timers.h"
#include "engine/ui/WidgetTweens.h"
#include "engine/ui/Window.h"
