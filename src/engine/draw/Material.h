// The values that a shader draws with: those of a material, and those that one renderer lays over them.
#pragma once

#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/Object.h"

namespace orvanta {

// By id and kind: a vector written under the name of a texture does not push the texture out. Few values each, so
// short sorted lists; clearing keeps their room.
class ShaderValues {
public:
    bool IsEmpty() const { return _numbers.empty() && _textures.empty(); }
    void Clear();
    const float* FindFloat(int32_t id) const;
    // Colours are vectors, too.
    const Vector4* FindVector(int32_t id) const;
    const Handle<Texture>* FindTexture(int32_t id) const;
    void SetFloat(int32_t id, float value);
    void SetVector(int32_t id, const Vector4& value);
    void SetTexture(int32_t id, Handle<Texture> value);

private:
    struct Number {
        int32_t Key;
        Vector4 Value;
    };
    struct Picture {
        int32_t Id;
        Handle<Texture> Value;
    };
    const Vector4* FindNumber(int32_t key) const;
    void SetNumber(int32_t key, const Vector4& value);

    std::vector<Number> _numbers;
    std::vector<Picture> _textures;
};

// Values for one renderer that cover those of its material. Copying copies the values, not the count.
class PropertyBlock final : public RefCounted {
public:
    bool IsEmpty() const { return _values.IsEmpty(); }
    void Clear() { _values.Clear(); }
    // What is not set reads as 0 or none.
    float GetFloat(int32_t id) const;
    Vector4 GetVector(int32_t id) const;
    Color GetColor(int32_t id) const;
    Handle<Texture> GetTexture(int32_t id) const;
    void SetFloat(int32_t id, float value) { _values.SetFloat(id, value); }
    void SetVector(int32_t id, const Vector4& value) { _values.SetVector(id, value); }
    void SetColor(int32_t id, const Color& value);
    void SetTexture(int32_t id, Handle<Texture> value);

    const ShaderValues& Values() const { return _values; }

private:
    ShaderValues _values;
};

namespace RenderQueue {
inline constexpr int32_t Background = 0, Opaque = 1000, Transparent = 2000, Overlay = 3000;
}

class Material final : public Object {
public:
    static Handle<Material> Make(Handle<Shader> shader);
    // Copies name, shader, values, keywords and queue, and the caller owns the copy.
    Handle<Material> Copy() const;

    Handle<Shader> GetShader() const { return _shader; }
    // None keeps the present one.
    void SetShader(Handle<Shader> shader);
    bool HasProperty(int32_t id) const;
    // What is not set reads as the shader's default, else as 0 or none.
    float GetFloat(int32_t id) const;
    Vector4 GetVector(int32_t id) const;
    Color GetColor(int32_t id) const;
    Handle<Texture> GetTexture(int32_t id) const;
    void SetFloat(int32_t id, float value);
    void SetVector(int32_t id, const Vector4& value);
    void SetColor(int32_t id, const Color& value);
    void SetTexture(int32_t id, Handle<Texture> value);

    Color MainColor() const;
    void SetMainColor(const Color& color);
    Handle<Texture> MainTexture() const;
    void SetMainTexture(Handle<Texture> texture);
    // Gives x and y of "_MainTex_ST".
    Vector2 MainTextureScale() const;
    void SetMainTextureScale(const Vector2& scale);
    // Gives z and w of "_MainTex_ST".
    Vector2 MainTextureOffset() const;
    void SetMainTextureOffset(const Vector2& offset);
    bool IsKeywordOn(std::string_view keyword) const;
    void EnableKeyword(std::string_view keyword);
    void DisableKeyword(std::string_view keyword);
    // Gives the shader's queue until one is set.
    int32_t Queue() const;
    void SetQueue(int32_t queue) { _queue = queue; }

    // For this folder.
    // The copy goes with its last Ref.
    static Ref<Material> MakePrivate(const Material& source);
    const ShaderValues& Values() const { return _values; }
    // These are ids as of PropertyId, sorted.
    std::span<const int32_t> Keywords() const { return _keywords; }
    // Gives another number after any change. No two materials share one: the next may lie where a former one was.
    uint32_t Revision() const { return _revision; }

private:
    static uint32_t NewRevision() { return ++_revisions; }
    void CopyFrom(const Material& source);

    Handle<Shader> _shader;
    ShaderValues _values;
    std::vector<int32_t> _keywords;
    std::optional<int32_t> _queue;
    static inline uint32_t _revisions = 0;
    uint32_t _revision = NewRevision();
};

} // namespace orvanta
