/*
 * Declares a graphic that shows a chosen part of one texture over its rectangle, falling back to
 * the inherited texture while it has none.
 */
#pragma once

#include "engine/ui/MaskableGraphic.h"

namespace orvanta {

class RawImage : public MaskableGraphic {
public:
    Handle<Texture> GetTexture() const { return _texture; }
    void SetTexture(const Handle<Texture>& texture);
    Rect UvRect() const { return _uv; }
    void SetUvRect(const Rect& value);
    virtual void SetNativeSize();

    Handle<Texture> MainTexture() const override;

protected:
    void BuildMesh(MeshBuilder& mesh) override;

private:
    Handle<Texture> _texture;
    // The default covers the texture exactly once.
    Rect _uv{0, 0, 1, 1};
};
BOOST_DESCRIBE_STRUCT(RawImage, (MaskableGraphic), (GetTexture, SetTexture, UvRect, SetUvRect))

} // namespace orvanta
