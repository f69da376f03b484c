#pragma once

#include "engine/draw/Camera.h"
#include "engine/ui/Gui.h"
#include "visuals/bubbles/ProgressBblMgr.h"

namespace orvanta {

// Stands on the map's camera, and brings the bubbles into its picture.
class ProgressBblCameraPostRender : public Component {
public:
    ~ProgressBblCameraPostRender() override;
    void OnStart() override;
    void OnLateFrame() override;
    void OnRemoved() override;
    Handle<orvanta::Camera> Camera;

private:
    void BeforeRender(orvanta::Camera& camera);
    BOOST_DESCRIBE_CLASS(ProgressBblCameraPostRender, (Component), (Camera), (), ())
};

class ProgressBblUser : public Component, public IGuiPass {
public:
    ~ProgressBblUser() override;
    void OnStart() override;
    void OnFrame() override;
    void OnRemoved() override;
    void OnGui() override;

    ProgressBblMgr::PROGRESS_TYPE_ENUM Type = ProgressBblMgr::PROGRESS_TYPE_ENUM::MAP_LITE;
    bool IsEnemy = false;
    int32_t Lvl = 1;
    bool IconExist = false;
    int32_t IconIndex = 0;
    Color32 IconColor{255, 255, 255, 255};
    Vector2 DamagePower{0.1f, 0.3f};

private:
    Ref<ProgressBblMgr::ProgressBarBubble> _bubble;
    BOOST_DESCRIBE_CLASS(ProgressBblUser, (Component),
                         (Type, IsEnemy, Lvl, IconExist, IconIndex, IconColor, DamagePower), (), ())
};

} // namespace orvanta
