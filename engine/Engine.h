#pragma once

// What game code uses every day. Subjects of their own (physics, the interface, effects, web
// requests, timelines, clients of the device) are included where they are used.
#include "engine/animation/Animator.h"
#include "engine/animation/Figure.h"
#include "engine/base/Action.h"
#include "engine/base/Enum.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Resources.h"
#include "engine/base/Store.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/device/Sound.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Sprite.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SharedRecord.h"
#include "engine/scene/Transform.h"
#include "engine/scene/Tween.h"
#include "engine/scene/World.h"

using namespace engine;
