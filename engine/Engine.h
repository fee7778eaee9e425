#pragma once

// What game code uses every day. Subjects of their own (web requests, timelines, clients of the
// device) are included where they are used.
#include "engine/Action.h"
#include "engine/Animator.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Effects.h"
#include "engine/Enum.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/Math.h"
#include "engine/Physics.h"
#include "engine/Pointer.h"
#include "engine/RectTransform.h"
#include "engine/Resources.h"
#include "engine/Routine.h"
#include "engine/Scene.h"
#include "engine/SceneObject.h"
#include "engine/Sound.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "engine/Transform.h"
#include "engine/Tween.h"
#include "engine/World.h"

using namespace engine;
