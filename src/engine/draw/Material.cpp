/*
 * Holds the numbers, textures and keywords that a shader draws with, for materials and for
 * property blocks. Both keep their values in a ShaderValues; a material's getters for numbers fall
 * back to the shader's defaults, while a block has no such fallback. The setters here that change
 * a material also give it a new revision from one shared counter, so that users of a material can
 * notice the change by comparing numbers.
 */
#include "engine/draw/Material.h"

#include "engine/draw/Texture.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/draw/shaders/ShaderCode.h"

namespace orvanta {

// Floats and vectors of one id stand beside each other: the kind is the key's lowest bit.
static int32_t FloatKey(int32_t id) {
    // Id 7 gives key 14 as a float and 15 as a vector. Id -1 gives -2 and -1, so a negative id
    // stays negative and SetNumber can refuse it.
    return id * 2;
}
static int32_t VectorKey(int32_t id) {
    return id * 2 + 1;
}
static Vector4 ToVector(const Color& color) {
    return {color.r, color.g, color.b, color.a};
}
static Color ToColor(const Vector4& vector) {
    return {vector.x, vector.y, vector.z, vector.w};
}

void ShaderValues::Clear() {
    _numbers.clear();
    _textures.clear();
}

const Vector4* ShaderValues::FindNumber(int32_t key) const {
    // The search relies on the order by key that SetNumber keeps. The pointer returned leads into
    // the list and lasts only until the next insertion or Clear.
    const auto place = std::ranges::lower_bound(_numbers, key, {}, &Number::Key);
    return place != _numbers.end() && place->Key == key ? &place->Value : nullptr;
}

const float* ShaderValues::FindFloat(int32_t id) const {
    const Vector4* number = FindNumber(FloatKey(id));
    return number ? &number->x : nullptr;
}

const Vector4* ShaderValues::FindVector(int32_t id) const {
    return FindNumber(VectorKey(id));
}

const Handle<Texture>* ShaderValues::FindTexture(int32_t id) const {
    // Textures stand in the order in which they were first set, so this walks the list and does
    // not halve it.
    const auto place = std::ranges::find(_textures, id, &Picture::Id);
    return place != _textures.end() ? &place->Value : nullptr;
}

void ShaderValues::SetNumber(int32_t key, const Vector4& value) {
    // An id of -1 was asked for before the caller filled its table.
    if (key < 0) return;
    const auto place = std::ranges::lower_bound(_numbers, key, {}, &Number::Key);
    if (place != _numbers.end() && place->Key == key)
        place->Value = value;
    else
        _numbers.insert(place, {key, value});
}

void ShaderValues::SetFloat(int32_t id, float value) {
    // A float lies in x, where FindFloat points to; the other three parts are unused.
    SetNumber(FloatKey(id), {value, 0, 0, 0});
}

void ShaderValues::SetVector(int32_t id, const Vector4& value) {
    SetNumber(VectorKey(id), value);
}

void ShaderValues::SetTexture(int32_t id, Handle<Texture> value) {
    if (id < 0) return;
    const auto place = std::ranges::find(_textures, id, &Picture::Id);
    if (place != _textures.end())
        place->Value = std::move(value);
    else
        _textures.push_back({id, std::move(value)});
}

float PropertyBlock::GetFloat(int32_t id) const {
    const float* value = _values.FindFloat(id);
    return value ? *value : 0;
}

Vector4 PropertyBlock::GetVector(int32_t id) const {
    const Vector4* value = _values.FindVector(id);
    return value ? *value : Vector4{};
}

Color PropertyBlock::GetColor(int32_t id) const {
    return ToColor(GetVector(id));
}

Handle<Texture> PropertyBlock::GetTexture(int32_t id) const {
    const Handle<Texture>* value = _values.FindTexture(id);
    return value ? *value : Handle<Texture>();
}

void PropertyBlock::SetColor(int32_t id, const Color& value) {
    _values.SetVector(id, ToVector(value));
}

void PropertyBlock::SetTexture(int32_t id, Handle<Texture> value) {
    _values.SetTexture(id, std::move(value));
}

// Unlike SetShader this also takes an empty handle, which leaves a material without a shader. The
// revision is already new from construction.
Handle<Material> Material::Make(Handle<Shader> shader) {
    Material& made = NewObject<Material>();
    made._shader = shader;
    return &made;
}

void Material::CopyFrom(const Material& source) {
    SetName(source.Name());
    _shader = source._shader;
    _values = source._values;
    _keywords = source._keywords;
    _queue = source._queue;
    // Not the source's number: the two can change separately from here on, and one number must not
    // stand for both.
    _revision = NewRevision();
}

Handle<Material> Material::Copy() const {
    Material& copy = NewObject<Material>();
    copy.CopyFrom(*this);
    return &copy;
}

Ref<Material> Material::MakePrivate(const Material& source) {
    Ref<Material> copy = New<Material>();
    copy->CopyFrom(source);
    // Comes after CopyFrom, which would overwrite the name.
    copy->SetName(source.Name() + " (Instance)");
    return copy;
}

// Values and keywords stay, even those that the new shader does not declare; only the defaults
// behind them change.
void Material::SetShader(Handle<Shader> shader) {
    if (!shader) return;
    _shader = shader;
    _revision = NewRevision();
}

bool Material::HasProperty(int32_t id) const {
    // Asks the shader alone: a value stored under an id that it does not declare does not count.
    return _shader && _shader->HasProperty(id);
}

// What the shader starts with under this id, if it declares the id with this kind.
static const Vector4* DefaultOf(const Handle<Shader>& shader, int32_t id, PropertyKind kind) {
    const ShaderProperty* property = shader ? shader->Code().Find(id) : nullptr;
    // A default of the other kind is passed over, so GetFloat on an id declared as a vector gives
    // 0 and not its x.
    return property && property->Kind == kind ? &property->Default : nullptr;
}

float Material::GetFloat(int32_t id) const {
    // A stored value wins even if the shader does not declare the id.
    if (const float* value = _values.FindFloat(id)) return *value;
    const Vector4* missing = DefaultOf(_shader, id, PropertyKind::Float);
    return missing ? missing->x : 0;
}

Vector4 Material::GetVector(int32_t id) const {
    if (const Vector4* value = _values.FindVector(id)) return *value;
    const Vector4* missing = DefaultOf(_shader, id, PropertyKind::Vector);
    return missing ? *missing : Vector4{};
}

Color Material::GetColor(int32_t id) const {
    return ToColor(GetVector(id));
}

Handle<Texture> Material::GetTexture(int32_t id) const {
    // No default is looked up here: a texture that was never set reads as none, whatever the
    // shader names for it.
    const Handle<Texture>* value = _values.FindTexture(id);
    return value ? *value : Handle<Texture>();
}

void Material::SetFloat(int32_t id, float value) {
    _values.SetFloat(id, value);
    // Renewed even when the value is the same as before.
    _revision = NewRevision();
}

void Material::SetVector(int32_t id, const Vector4& value) {
    _values.SetVector(id, value);
    _revision = NewRevision();
}

void Material::SetColor(int32_t id, const Color& value) {
    SetVector(id, ToVector(value));
}

void Material::SetTexture(int32_t id, Handle<Texture> value) {
    _values.SetTexture(id, std::move(value));
    _revision = NewRevision();
}

static int32_t ColorId() {
    // The name is looked up on the first call only; later calls reuse the id.
    static const int32_t id = Shader::PropertyId("_Color");
    return id;
}
static int32_t MainTextureId() {
    static const int32_t id = Shader::PropertyId("_MainTex");
    return id;
}
static int32_t TilingId() {
    static const int32_t id = Shader::PropertyId("_MainTex_ST");
    return id;
}

Color Material::MainColor() const {
    return GetColor(ColorId());
}
void Material::SetMainColor(const Color& color) {
    SetColor(ColorId(), color);
}
Handle<Texture> Material::MainTexture() const {
    return GetTexture(MainTextureId());
}
void Material::SetMainTexture(Handle<Texture> texture) {
    SetTexture(MainTextureId(), std::move(texture));
}

static Vector4 Tiling(const Material& material) {
    // If neither the shader nor the material knows the id, GetVector would give zeros, and a scale
    // of 0 would shrink the picture to a single point. The fallback is scale 1 and offset 0.
    return material.HasProperty(TilingId()) || material.Values().FindVector(TilingId()) ? material.GetVector(TilingId())
                                                                                        : Vector4{1, 1, 0, 0};
}

Vector2 Material::MainTextureScale() const {
    const Vector4 tiling = Tiling(*this);
    return {tiling.x, tiling.y};
}
void Material::SetMainTextureScale(const Vector2& scale) {
    const Vector4 tiling = Tiling(*this);
    // Scale and offset share one vector, so the other half is read first and written back: scale
    // 2, 2 over 1, 1, 0.5, 0 gives 2, 2, 0.5, 0.
    SetVector(TilingId(), {scale.x, scale.y, tiling.z, tiling.w});
}
Vector2 Material::MainTextureOffset() const {
    const Vector4 tiling = Tiling(*this);
    return {tiling.z, tiling.w};
}
void Material::SetMainTextureOffset(const Vector2& offset) {
    const Vector4 tiling = Tiling(*this);
    SetVector(TilingId(), {tiling.x, tiling.y, offset.x, offset.y});
}

bool Material::IsKeywordOn(std::string_view keyword) const {
    // Keywords take their ids from the same table as properties. The list must stay sorted for
    // this search, which EnableKeyword sees to.
    return std::ranges::binary_search(_keywords, Shader::PropertyId(keyword));
}

void Material::EnableKeyword(std::string_view keyword) {
    const int32_t id = Shader::PropertyId(keyword);
    const auto place = std::ranges::lower_bound(_keywords, id);
    // Already on: returning here avoids a duplicate and leaves the revision as it was.
    if (place != _keywords.end() && *place == id) return;
    _keywords.insert(place, id);
    _revision = NewRevision();
}

void Material::DisableKeyword(std::string_view keyword) {
    const auto place = std::ranges::lower_bound(_keywords, Shader::PropertyId(keyword));
    if (place == _keywords.end() || *place != Shader::PropertyId(keyword)) return;
    _keywords.erase(place);
    _revision = NewRevision();
}

int32_t Material::Queue() const {
    // The queue is optional because 0 is a real choice, RenderQueue::Background, and must not read
    // as unset.
    if (_queue) return *_queue;
    return _shader ? _shader->Code().Queue : RenderQueue::Opaque;
}

} // namespace orvanta
