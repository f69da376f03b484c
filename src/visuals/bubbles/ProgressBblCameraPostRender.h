/*
 * Declares the component that updates and draws the bubbles for a camera, and another that owns a
 * test bubble with its settings as fields.
 */
#pragma once

#include "engine/draw/Camera.h"
#include "engine/ui/Gui.h"
#include "visuals/bubbles/ProgressBblMgr.h"

namespace orvanta {

class ProgressBblCameraPostRender : public Component { // on the map's camera: brings the bubbles into its picture
public:
    ~ProgressBblCameraPostRender() override;
    void OnStart() override;
    void OnLateFrame() override;
    void OnRemoved() override;
    // The member hides the type of the same name inside this class, hence the qualified
    // orvanta::Camera here and below.
    Handle<orvanta::Camera> Camera;

private:
    void BeforeRender(orvanta::Camera& camera);
    BOOST_DESCRIBE_CLASS(ProgressBblCameraPostRender, (Component), (Camera), (), ())
};

class ProgressBblUser : public Component, public IGuiPass { // tries a bubble out
public:
    ~ProgressBblUser() override;
    void OnStart() override;
    void OnFrame() override;
    void OnRemoved() override;
    void OnGui() override;

    // Type and IsEnemy are read once, in OnStart; the level and icon fields are read every frame.
    ProgressBblMgr::PROGRESS_TYPE_ENUM Type = ProgressBblMgr::PROGRESS_TYPE_ENUM::MAP_LITE;
    bool IsEnemy = false;
    int32_t Lvl = 1;
    bool IconExist = false;
    int32_t IconIndex = 0;
    Color32 IconColor{255, 255, 255, 255};
    // The least and the most a hit takes, as shares of a full bar.
    Vector2 DamagePower{0.1f, 0.3f}; // of one hit

private:
    // Shared with the manager's list, so dropping it here is not enough: OnRemoved must unregister
    // it too.
    Ref<ProgressBblMgr::ProgressBarBubble> _bubble;
    BOOST_DESCRIBE_CLASS(ProgressBblUser, (Component),
                         (Type, IsEnemy, Lvl, IconExist, IconIndex, IconColor, DamagePower), (), ())
};

} // namespace orvanta
