/*
 * Cuts sprites out of textures and completes those whose texture comes later from an atlas.
 * Showing a sprite that has a tag but no texture adds it to the request for that tag. Raising
 * passes new tags to the listeners with a binder, and the atlas given to that binder copies its
 * texture and settings into the waiting sprites by name. The requests live in one static list
 * without a lock.
 */
#include "engine/draw/Sprite.h"

#include "engine/draw/SpriteRequests.h"
#include "engine/draw/Texture.h"

namespace orvanta {

Event<const std::string&, const SpriteAtlas::Binder&> SpriteAtlas::Requested;

Handle<Sprite> Sprite::Make(Handle<Texture2D> texture, const SpriteSettings& settings) {
    Sprite& made = NewObject<Sprite>();
    made._texture = texture;
    made._settings = settings;
    return &made;
}

Handle<Texture2D> Sprite::GetTexture() const {
    return _texture;
}

Vector4 Sprite::OuterUv() const {
    const Texture2D* texture = _texture.Get();
    if (!texture) return {0, 0, 1, 1};
    const float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
    const Rect& pixels = _settings.Pixels;
    // In a texture 200 wide, x 50 and width 100 give u from 0.25 to 0.75.
    return {pixels.x / width, pixels.y / height, (pixels.x + pixels.width) / width,
            (pixels.y + pixels.height) / height};
}

std::array<Vector2, 4> Sprite::CornerUv() const {
    const Vector4 uv = OuterUv();
    // v grows upwards, so the top corners take uv.w.
    return {{{uv.x, uv.w}, {uv.z, uv.w}, {uv.x, uv.y}, {uv.z, uv.y}}};
}

void Sprite::Show() const {
    if (!_texture && !_atlasTag.empty()) SpriteRequests::Ask(const_cast<Sprite&>(*this), _atlasTag);
}

Sprite* SpriteAtlas::FindSprite(std::string_view name) const {
    const auto found =
        std::ranges::find(_sprites, name, [](const auto& sprite) -> const std::string& { return sprite->Name(); });
    return found != _sprites.end() ? found->get() : nullptr;
}

bool SpriteAtlas::CanBind(const Sprite& sprite) const {
    return FindSprite(sprite.Name()) != nullptr;
}

bool SpriteAtlas::Bind(Sprite& sprite) const {
    const Sprite* own = FindSprite(sprite.Name());
    // An atlas sprite without a texture counts as missing; its asker goes on waiting.
    if (!own || !own->_texture) return false;
    sprite._texture = own->_texture;
    sprite._settings = own->_settings;
    return true;
}

// Each tag is asked for once; sprites that are shown before the answer wait together.
struct SpriteRequests::Request {
    std::string Tag;
    bool IsRaised = false;
    Handle<SpriteAtlas> Answer;
    std::vector<Handle<Sprite>> Waiting;
};

std::vector<std::unique_ptr<SpriteRequests::Request>>& SpriteRequests::All() {
    static std::vector<std::unique_ptr<Request>> all;
    return all;
}

void SpriteRequests::Ask(Sprite& sprite, const std::string& tag) {
    auto found = std::ranges::find(All(), tag, [](const auto& request) -> const std::string& { return request->Tag; });
    if (found == All().end()) {
        All().push_back(std::make_unique<Request>());
        // The push may have moved the list's storage, so the iterator is taken anew.
        found = All().end() - 1;
        (*found)->Tag = tag;
    }
    Request& request = **found;
    if (request.Answer && request.Answer->Bind(sprite)) return;
    if (std::ranges::find(request.Waiting, &sprite) == request.Waiting.end()) request.Waiting.push_back(&sprite);
}

void SpriteRequests::Raise() {
    if (!SpriteAtlas::Requested.HasHandlers()) return;
    // A handler may cause new requests during the call, so the size is read at each step. The
    // reference stays good when the list grows, since the list holds pointers.
    for (size_t i = 0; i < All().size(); ++i) {
        Request& request = *All()[i];
        if (request.IsRaised) continue;
        request.IsRaised = true;
        SpriteAtlas::Requested(request.Tag, [&request](Handle<SpriteAtlas> atlas) {
            if (!atlas) return;
            request.Answer = atlas;
            // Empty handles leave the list too; sprites whose name this atlas lacks stay for a
            // later answer.
            std::erase_if(request.Waiting, [&](const auto& sprite) { return !sprite || atlas->Bind(*sprite); });
        });
    }
}

} // namespace orvanta
