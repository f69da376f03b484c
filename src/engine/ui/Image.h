/*
 * A graphic that shows a sprite, or a plain colour without one, and tells the layout what size it
 * would like. Its look is a handful of values whose setters mark the mesh as stale only on a real
 * change. The base class later calls BuildMesh, which passes a Frame worked out from sprite and
 * rectangle to one of the private builders.
 */
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/ui/MaskableGraphic.h"
#include "engine/ui/layout/Layout.h"

namespace orvanta {

enum class ImageType : int32_t { Simple = 0, Sliced = 1, Tiled = 2, Filled = 3 };
// Used by the Filled type alone.
enum class FillMethod : int32_t { Horizontal = 0, Vertical = 1, Radial = 2 };
BOOST_DESCRIBE_ENUM(ImageType, Simple, Sliced, Tiled, Filled)
BOOST_DESCRIBE_ENUM(FillMethod, Horizontal, Vertical, Radial)

class Image : public MaskableGraphic, public ILayoutSize {
public:
    ~Image() override;
    Handle<Sprite> GetSprite() const { return _sprite; }
    void SetSprite(const Handle<Sprite>& sprite); // none = plain colour
    ImageType Type() const { return _type; }
    void SetType(ImageType value);
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float value); // kept in 0..1
    FillMethod Fill() const { return _fill; }
    void SetFill(FillMethod value);
    bool FillFromEnd() const { return _fillFromEnd; } // right, top, counter-clockwise
    void SetFillFromEnd(bool value);
    bool PreserveAspect() const { return _preserveAspect; }
    void SetPreserveAspect(bool value);
    float PixelsPerUnit() const; // the sprite's, over the canvas's reference
    virtual void SetNativeSize();

    Handle<Texture> MainTexture() const override;
    float PreferredSize(Axis axis) const override;

protected:
    void BuildMesh(MeshBuilder& mesh) override;

private:
    // Defined beside the builders, as it lives no longer than one BuildMesh.
    struct Frame;
    Frame FrameOf(const Sprite& sprite) const;
    void BuildSliced(MeshBuilder& mesh, const Frame& frame, bool withMiddle) const;
    void BuildTiled(MeshBuilder& mesh, const Frame& frame) const;
    void BuildFilled(MeshBuilder& mesh, const Frame& frame) const;
    void BuildRadial(MeshBuilder& mesh, const Frame& frame) const;
    // An equal value costs no new mesh. Marking the vertices is enough here, since neither the
    // texture nor the preferred size depends on these fields; the sprite affects both and has its
    // own setter.
    template <class T> void Change(T& field, const T& value) {
        if (field == value) return;
        field = value;
        SetVerticesDirty();
    }

    Handle<Sprite> _sprite;
    ImageType _type = ImageType::Simple;
    FillMethod _fill = FillMethod::Horizontal;
    float _fillAmount = 1;
    bool _fillFromEnd = false, _preserveAspect = false;
};
// Each getter stands directly before its setter.
BOOST_DESCRIBE_STRUCT(Image, (MaskableGraphic),
                      (GetSprite, SetSprite, Type, SetType, FillAmount, SetFillAmount, Fill, SetFill, FillFromEnd,
                       SetFillFromEnd, PreserveAspect, SetPreserveAspect))

} // namespace orvanta
