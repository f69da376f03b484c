#pragma once

#include "engine/draw/Sprite.h"
#include "engine/ui/layout/Layout.h"
#include "ui/graphics/UIGenerator.h"

namespace orvanta {

// A sprite, or a plain rectangle, whose first two sets of texture coordinates can be chosen: those of the sprite, or
// planar ones with tiling, offset and rotation.
class UIRectGenerator : public UIGenerator, public ILayoutSize {
public:
    class UVSettings {
    public:
        enum class UVType : int32_t { SpriteAtlas = 0, Planar = 1 };
        BOOST_DESCRIBE_NESTED_ENUM(UVType, SpriteAtlas, Planar)

        UVSettings() = default;
        explicit UVSettings(std::string name) : Name(std::move(name)) {}

        std::string Name;
        bool Use = false;
        UVType UV = UVType::SpriteAtlas;
        Vector4 TilingOffset{1, 1, 0, 0};
        bool TilingRelativeToSize = false; // the tiling holds for an element of the reference size
        Vector2 ReferenceSize{100, 100};
        float Rotation = 0; // degrees, counter-clockwise about the bottom left corner

        void CalcTilingOffsetIfNecessary(float width, float height);
        Vector4 Apply(const Vector2& atlas, const Vector2& planar) const;

    private:
        struct Inputs {
            UVType uv;
            Vector4 tilingOffset;
            bool relative;
            Vector2 referenceSize;
            float rotation, width, height;
            bool operator==(const Inputs&) const = default;
        };
        std::optional<Inputs> _cached;
        Vector4 CalculatedTilingOffset{1, 1, 0, 0};
        Quaternion CalculatedRot;
        BOOST_DESCRIBE_CLASS(UVSettings, (),
                             (Name, Use, UV, TilingOffset, TilingRelativeToSize, ReferenceSize, Rotation), (), ())
    };

    UIRectGenerator();
    ~UIRectGenerator() override;

    UVSettings UV0Settings{"UV0"}, UV1Settings{"UV1"};

    Handle<Sprite> sprite() const { return _sprite; }
    void SetSprite(const Handle<Sprite>& sprite);
    Handle<Sprite> overrideSprite() const { return _overrideSprite ? _overrideSprite : _sprite; } // the one shown
    void SetOverrideSprite(const Handle<Sprite>& sprite);
    bool preserveAspect() const { return _preserveAspect; }
    void SetPreserveAspect(bool preserve);
    float eventAlphaThreshold() const { return _eventAlphaThreshold; } // touches on less are not for it; 1 = all are
    void SetEventAlphaThreshold(float alpha) { _eventAlphaThreshold = alpha; }

    Handle<Texture> MainTexture() const override;
    bool hasBorder() const;
    float pixelsPerUnit() const;
    virtual void SetNativeSize();
    float MinSize(Axis) const override { return 0; }
    float PreferredSize(Axis axis) const override;
    bool IsRaycastLocationValid(Vector2 screenPoint, const Camera* camera) const override;

protected:
    void BuildMesh(MeshBuilder& mesh) override;

private:
    Vector4 GetDrawingDimensions(bool shouldPreserveAspect) const; // left, bottom, right, top
    Vector2 MapCoordinate(const Vector2& local, const Rect& rect) const;

    Handle<Sprite> _sprite, _overrideSprite;
    bool _preserveAspect = false;
    float _eventAlphaThreshold = 1;
    BOOST_DESCRIBE_CLASS(UIRectGenerator, (UIGenerator), (UV0Settings, UV1Settings), (),
                         (_sprite, _overrideSprite, _preserveAspect, _eventAlphaThreshold))
};

} // namespace orvanta
