// Cut-outs of textures, and the atlases that many of them share.
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/Object.h"

namespace orvanta {

struct SpriteSettings {
    Rect Pixels;             // in the texture, from its bottom left
    Vector2 Pivot;           // pixels
    Vector4 Border, Padding; // left, bottom, right, top, pixels
    float PixelsPerUnit = 100;
};

class Sprite final : public Object {
public:
    static Handle<Sprite> Make(Handle<Texture2D> texture, const SpriteSettings& settings);
    Handle<Texture2D> GetTexture() const; // none while its atlas is not loaded
    const SpriteSettings& Settings() const { return _settings; }
    Vector4 OuterUv() const;                 // u min, v min, u max, v max
    std::array<Vector2, 4> CornerUv() const; // left top, right top, left bottom, right bottom

    // For whoever shows it: asks for its atlas when that is not loaded. Cheap when there is nothing to ask.
    void Show() const;

private:
    friend class SpriteAtlas;
    friend class SpriteReader;
    Handle<Texture2D> _texture;
    SpriteSettings _settings;
    std::string _atlasTag; // of a sprite that stands on a template before its atlas is loaded
};

class SpriteAtlas final : public Object {
public:
    using Binder = std::function<void(Handle<SpriteAtlas>)>;
    // (tag, binder): a shown sprite needs this atlas. Requests made before anybody listens are kept and raised later.
    static Event<const std::string&, const Binder&> Requested;

    const std::string& Tag() const { return _tag; }
    Sprite* FindSprite(std::string_view name) const;
    bool CanBind(const Sprite& sprite) const;
    bool Bind(Sprite& sprite) const; // gives it the picture of that name; false when there is none

private:
    friend class SpriteReader;
    std::string _tag;
    Handle<Texture2D> _texture;
    std::vector<Ref<Sprite>> _sprites;
};

} // namespace orvanta
