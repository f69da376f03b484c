/*
 * Declares the component that films with its own camera through the game's camera rig, set up in
 * OnStart and steered by keys in OnFrame.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class GameCamera;
class Texture;

class CameraTargeter : public Component { // It takes the game's camera over, for filming.
public:
    // The slower key uses 1 / SpeedStep, so it undoes one press of the faster key.
    static constexpr float FarClip = 500, SpeedStep = 1.1f;

    ~CameraTargeter() override;
    Handle<Texture> cursor;
    void OnStart() override;
    void OnFrame() override;

private:
    static void Hasten(GameCamera& rig, float factor);

    bool _hidesGui = false;
    BOOST_DESCRIBE_CLASS(CameraTargeter, (Component), (cursor), (), ())
};

} // namespace orvanta
