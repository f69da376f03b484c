/*
 * Gives something on the space map a bubble, a selected state and an effects controller, and
 * leaves the particulars to subclasses. They answer virtual calls for the bubble's name, its
 * layers and the kind of selection, and fit out the new bubble in CustomSetupOnInstantiateBubble.
 * BlackHoleObject is one such subclass, with layers of its own and an event that passes on a
 * click. Removing the object from the scene runs Clear.
 */
#pragma once

#include "config/GlobalConstants.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/campaign/SelectAsteroidHelper.h"

namespace orvanta {

class AsteroidBubbleBase;
class EffectsControllerBase;
class Material;

// It floats on a map of space and can be selected, but it is no object of the world.
class CustomAsteroidMapObject : public Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    // Clear is public, so it may have run already; its rule that later calls do nothing is what
    // lets removal call it without a check.
    void OnRemoved() override { Clear(); }

    Handle<EffectsControllerBase> EffectsController;
    AsteroidBubbleBase* Bubble() const;
    bool Selected() const { return _selected; }
    void SetSelected(bool selected);
    void SwitchWireframeObject(bool in_active, Material* in_material);
    void Clear(); // Only the first call counts.

protected:
    virtual std::string BubbleName() const = 0;
    virtual std::string AsteroidsMapLayer() const { return GlobalConstants::AsteroidsMapLayer; }
    virtual std::string AsteroidsBubblesLayer() const { return GlobalConstants::CampaingAsteroidsBubblesLayer; }
    // Empty braces give the enum's value zero, so a subclass overrides this just when it needs
    // another kind, as BlackHoleObject does.
    virtual SelectAsteroidHelper::SelectSourceType VisualSelectType() const { return {}; }
    virtual void CustomSetupOnInstantiateBubble(AsteroidBubbleBase& bubble) = 0; // The bubble ends with this object.

private:
    void InitEffectsController();
    void InstantiateBubble();
    void GameCameraSwitchCameraSignalHandler(CameraMode mode);

    Handle<AsteroidBubbleBase> _bubble;
    bool _selected = false, _released = false;
    // Made together with the object, so it is there before OnCreate runs.
    Ref<SelectAsteroidHelper> _selectAsteroid = New<SelectAsteroidHelper>();
};

class BlackHoleObject : public CustomAsteroidMapObject { // It leads home from the zerg campaign's map.
public:
    Event<BlackHoleObject&> HomeEvent;
    void UpdateBubble();

protected:
    std::string BubbleName() const override { return "black_hole_bubble"; }
    std::string AsteroidsMapLayer() const override { return GlobalConstants::AsteroidsRuzozMapLayer; }
    std::string AsteroidsBubblesLayer() const override { return GlobalConstants::CampaingAsteroidsRuzozBubblesLayer; }
    SelectAsteroidHelper::SelectSourceType VisualSelectType() const override {
        return SelectAsteroidHelper::SelectSourceType::ZergBlackHole;
    }
    void CustomSetupOnInstantiateBubble(AsteroidBubbleBase& bubble) override;

private:
    // The event carries the object itself, so one listener can serve several of them.
    void OnOpenedClicked() { HomeEvent(*this); }
};

} // namespace orvanta
