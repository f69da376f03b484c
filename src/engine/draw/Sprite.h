// Cut-outs of textures, and the atlases that many of them share.
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/Object.h"

namespace orvanta {

struct SpriteSettings {
    // Lies in the texture, counted from its bottom left.
    Rect Pixels;
    // Counts pixels.
    Vector2 Pivot;
    // Both give left, bottom, right and top in pixels.
    Vector4 Border, Padding;
    float PixelsPerUnit = 100;
};

class Sprite final : public Object {
public:
    static Handle<Sprite> Make(Handle<Texture2D> texture, const SpriteSettings& settings);
    // Gives none while its atlas is not loaded.
    Handle<Texture2D> GetTexture() const;
    const SpriteSettings& Settings() const { return _settings; }
    // Gives the lowest u and v, then the highest u and v.
    Vector4 OuterUv() const;
    std::array<Vector2, 4> CornerUv() const;

    // For whoever shows it: asks for its atlas when that is not loaded. Cheap when there is nothing to ask.
    void Show() const;

private:
    friend class SpriteAtlas;
    friend class SpriteReader;
    Handle<Texture2D> _texture;
    SpriteSettings _settings;
    // Is set on a sprite that stands on a template before its atlas is loaded.
    std::string _atlasTag;
};

class SpriteAtlas final : public Object {
public:
    using Binder = std::function<void(Handle<SpriteAtlas>)>;
    // (tag, binder): a shown sprite needs this atlas. Requests made before anybody listens are kept and raised later.
    static Event<const std::string&, const Binder&> Requested;

    const std::string& Tag() const { return _tag; }
    Sprite* FindSprite(std::string_view name) const;
    bool CanBind(const Sprite& sprite) const;
    // Gives the sprite the picture of its name, and false when there is none.
    bool Bind(Sprite& sprite) const;

private:
    friend class SpriteReader;
    std::string _tag;
    Handle<Texture2D> _texture;
    std::vector<Ref<Sprite>> _sprites;
};

} // namespace orvanta
