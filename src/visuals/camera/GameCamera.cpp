#include "visuals/camera/GameCamera.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "visuals/audio/ZoAudioManager.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<GameCamera> registered;

GameCamera::~GameCamera() = default;

} // namespace orvanta
