#pragma once

// All that an interface is made of.
#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "engine/Layout.h"
#include "engine/Text.h"
