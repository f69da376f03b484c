/*
 * Declares the progress bar and the small interface through which a caller can read and set a
 * value without knowing how it is drawn.
 */
#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Image;
class Material;

class UIProgressTileMotionHelperBase : public Component {
public:
    virtual float Value() const = 0;
    virtual void SetValue(float value) = 0;
};

// A progress bar whose pattern runs along it.
class UIProgressTileMotionHelper : public UIProgressTileMotionHelperBase {
public:
    UIProgressTileMotionHelper();
    ~UIProgressTileMotionHelper() override;
    void OnFrame() override;
    void OnDisable() override;

    Handle<Image> TileImage, BorderImage;
    Handle<Material> TileMaterial;
    float TileMoveSpeed = 0.1f; // widths of the pattern a second
    float UpdateValueTreshold = 0.01f;

    // The last value set, even if the change was too small to be drawn.
    float Value() const override { return m_value; }
    void SetValue(float value) override; // below 0 it is hidden
    void SetValueIgnoreTreshold(float value);

private:
    bool m_isAnimationEnable = true;
    // m_lastUpdatedOnValue starts at -1, so with the default threshold a first value of 0 or more
    // is drawn.
    float m_value = 1, m_lastUpdatedOnValue = -1, m_tileAnimationValue = 0;
    // The component's own copy, which it must destroy; null while disabled.
    Handle<Material> m_tileMaterial;
    BOOST_DESCRIBE_CLASS(UIProgressTileMotionHelper, (Component),
                         (TileImage, BorderImage, TileMaterial, TileMoveSpeed, UpdateValueTreshold, Value, SetValue),
                         (), (m_isAnimationEnable, m_value))
};

} // namespace orvanta
