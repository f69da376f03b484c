#pragma once

#include "ui/mvvm/views/MotionViews.h"
#include "ui/rewards/GuiVfxEffectBase.h"

namespace orvanta {

class Image;
class UIShiny;
class ZoText;

class MicroPassResourceEffectItem : public Component { // a resource that was received
public:
    ~MicroPassResourceEffectItem() override;
    Handle<SceneObject> particlesRoot;
    Handle<Image> resourceImage;
    Handle<ZoText> resourceCounter;
    Handle<UIShiny> shiny; // over the icon

    // It pops up, shines for a moment and flies to the place in the world.
    Ref<Tween> Play(const GuiVfxEffectController::ParametersMicroPassResource::Item& item, const Vector3& target);
    void ResetEffect();

private:
    void ShowIcon();
    BOOST_DESCRIBE_CLASS(MicroPassResourceEffectItem, (Component),
                         (particlesRoot, resourceImage, resourceCounter, shiny), (), ())
};

// What a battle has given for the micro passes flies to their button.
class MicroPassResourceEffect : public GuiVfxEffectBase {
public:
    ~MicroPassResourceEffect() override;
    Handle<CanvasGroup> alphaController;
    Handle<MicroPassResourceEffectItem> itemTemplate; // switched off
    float itemsSpacing = 150, itemsRadius = 200;

    static Vector2 PlaceOf(int32_t i, int32_t count, float spacing, float radius); // a few in a row, more in a ring
    static float ScaleOf(int32_t count);

private:
    bool Accept(const Ref<RefCounted>& parameters) override;
    void Play() override;
    void ResetEffect() override;
    MicroPassResourceEffectItem& TakeItem();

    Ref<GuiVfxEffectController::ParametersMicroPassResource> _parameters;
    std::vector<Handle<MicroPassResourceEffectItem>> _pool, _usingItems;
    RunningTween _sequence;
    BOOST_DESCRIBE_CLASS(MicroPassResourceEffect, (GuiVfxEffectBase),
                         (alphaController, itemTemplate, itemsSpacing, itemsRadius), (), ())
};

} // namespace orvanta
