#pragma once

// All that an interface is made of.
#include "engine/interface/Canvas.h"
#include "engine/interface/Controls.h"
#include "engine/interface/Layout.h"
#include "engine/interface/Text.h"
