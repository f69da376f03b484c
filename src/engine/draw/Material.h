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
    const Vector4* FindVector(int32_t id) const; // colours are vectors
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
    float GetFloat(int32_t id) const; // what is not set reads as 0 or none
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
    Handle<Material> Copy() const; // name, shader, values, keywords, queue; the caller owns it

    Handle<Shader> GetShader() const { return _shader; }
    void SetShader(Handle<Shader> shader); // none keeps the present one
    bool HasProperty(int32_t id) const;
    float GetFloat(int32_t id) const; // what is not set reads as the shader's default, else as 0 or none
    Vector4 GetVector(int32_t id) const;
    Color GetColor(int32_t id) const;
    Handle<Texture> GetTexture(int32_t id) const;
    void SetFloat(int32_t id, float value);
    void SetVector(int32_t id, const Vector4& value);
    void SetColor(int32_t id, const Color& value);
    void SetTexture(int32_t id, Handle<Texture> value);

    Color MainColor() const; // "_Color"
    void SetMainColor(const Color& color);
    Handle<Texture> MainTexture() const; // "_MainTex"
    void SetMainTexture(Handle<Texture> texture);
    Vector2 MainTextureScale() const; // x, y of "_MainTex_ST"
    void SetMainTextureScale(const Vector2& scale);
    Vector2 MainTextureOffset() const; // z, w of "_MainTex_ST"
    void SetMainTextureOffset(const Vector2& offset);
    bool IsKeywordOn(std::string_view keyword) const;
    void EnableKeyword(std::string_view keyword);
    void DisableKeyword(std::string_view keyword);
    int32_t Queue() const; // the shader's until set
    void SetQueue(int32_t queue) { _queue = queue; }

    // For this folder.
    static Ref<Material> MakePrivate(const Material& source); // goes with its last Ref
    const ShaderValues& Values() const { return _values; }
    std::span<const int32_t> Keywords() const { return _keywords; } // ids as of PropertyId, sorted
    // Another number after any change. No two materials share one: the next may lie where a former one was.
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
