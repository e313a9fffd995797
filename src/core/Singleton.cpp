#include "core/Singleton.h"
