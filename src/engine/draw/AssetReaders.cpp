// Pictures, cube maps, sprites, atlases, shaders and materials: content/README.md shows the form of each.
#include "engine/base/Describe.h"
#include "engine/base/Log.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/draw/Material.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/draw/shaders/ShaderCode.h"
#include "engine/scene/TextAsset.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

// Boost.Describe knows only the members listed here, so one added to SpriteSettings stays out of
// the description until it is named here too.
BOOST_DESCRIBE_STRUCT(SpriteSettings, (), (Pixels, Pivot, Border, Padding, PixelsPerUnit))

// Reads what the classes of this folder keep to themselves.
class TextureReader {
public:
    // The size is checked before the object is made, so a refused picture leaves no texture
    // behind. The file's bytes are copied, as the view belongs to the caller.
    static Texture2D* Picture(BytesView data) {
        const auto size = PictureFile::Size(data, DrawSystem::Facts().MaxTextureSize);
        if (!size) return nullptr;
        Texture2D& made = NewObject<Texture2D>();
        made.Own().Mipmaps = true;
        made.Own().SetFiles({Bytes(data.begin(), data.end())}, *size);
        return &made;
    }

    // Needs at least one side, because size is read at the end without a check; ReadCube passes
    // six. Each side must be square and as wide as the one before it: 64x64 followed by 32x32
    // gives nullptr.
    static Cubemap* Cube(std::span<const BytesView> sides) {
        std::vector<Bytes> files;
        std::optional<DecodedPicture> size;
        for (const BytesView side : sides) {
            const auto own = PictureFile::Size(side, DrawSystem::Facts().MaxTextureSize);
            if (!own || own->Width != own->Height || (size && size->Width != own->Width)) return nullptr;
            size = own;
            files.emplace_back(side.begin(), side.end());
        }
        Cubemap& made = NewObject<Cubemap>();
        // The cast is not checked at run time: it relies on the data of a new Cubemap being a
        // StoredPicture.
        auto& picture = static_cast<StoredPicture&>(*made._data);
        picture.Mipmaps = true;
        picture.SetFiles(std::move(files), *size);
        return &made;
    }
};

class SpriteReader {
public:
    // A record may leave out Picture and name only an Atlas tag. The sprite then has no texture
    // until an atlas supplies one.
    static Sprite* Single(const Dictionary& from) {
        Sprite& made = NewObject<Sprite>();
        ReadInto(made, from, from["Picture"].ToText());
        made._atlasTag = from["Atlas"].ToText();
        return &made;
    }

    // The atlas and its sprites all use the picture named at the top of the record; a Picture
    // inside an entry is not looked at. Without a Sprites list the atlas is empty, but an entry
    // that is no record fails the whole file.
    static SpriteAtlas* Atlas(const Dictionary& from) {
        SpriteAtlas& made = NewObject<SpriteAtlas>();
        made._tag = from["Tag"].ToText();
        const std::string picture = from["Picture"].ToText();
        made._texture = AssetStore::Needed<Texture2D>(picture);
        if (const List* sprites = from["Sprites"].AsList())
            for (const Value& entry : *sprites) {
                const Dictionary* own = entry.AsDictionary();
                if (!own) throw FormatError("Sprites is a list of records");
                Ref<Sprite> sprite = New<Sprite>();
                sprite->SetName((*own)["Name"].ToText());
                ReadInto(*sprite, *own, picture);
                made._sprites.push_back(std::move(sprite));
            }
        return &made;
    }

private:
    // The order counts. Pixels starts as the whole picture, the record may then replace it, and
    // only after that is the missing pivot taken from the final rectangle. With Pixels [0, 16, 32,
    // 16] the pivot is (16, 8), whatever the size of the picture.
    static void ReadInto(Sprite& sprite, const Dictionary& from, const std::string& picture) {
        if (!picture.empty()) sprite._texture = AssetStore::Needed<Texture2D>(picture);
        if (const Texture2D* texture = sprite._texture.Get()) {
            const float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
            sprite._settings.Pixels = {0, 0, width, height};
        }
        ReadFields(from, sprite._settings);
        const Rect& pixels = sprite._settings.Pixels;
        if (!from.Contains("Pivot")) sprite._settings.Pivot = {pixels.width / 2, pixels.height / 2};
    }
};

namespace {

// A damaged file is one error line, and reads as "no such asset".
template <Object* (*Read)(std::string_view path, BytesView data)>
Object* Guarded(std::string_view path, BytesView data) {
    // Only Error and what derives from it is caught, so a reader has to report bad content that
    // way; other exceptions pass through to the caller.
    try {
        return Read(path, data);
    } catch (const Error& error) {
        Log::Write(LogKind::Error, nullptr, "{0}: {1}", path, error.Message());
        return nullptr;
    }
}

// The result is a view into data, not a copy, and must not outlive it.
std::string_view TextOf(BytesView data) {
    return {reinterpret_cast<const char*>(data.data()), data.size()};
}

Ref<Dictionary> RecordOf(BytesView data) {
    return DictionaryConverter::ReadJson(TextOf(data));
}

Object* ReadPicture(std::string_view, BytesView data) {
    return TextureReader::Picture(data);
}

// The bytes are not needed: the sprite names its own path as its picture, so the texture comes
// from the asset store and is shared with whoever loads it as a texture.
Object* ReadPictureAsSprite(std::string_view path, BytesView) {
    Ref<Dictionary> whole = New<Dictionary>();
    whole->Set("Picture", path);
    return SpriteReader::Single(*whole);
}

Object* ReadCube(std::string_view, BytesView data) {
    const List* paths = (*RecordOf(data))["Sides"].AsList();
    if (!paths || paths->Count() != 6) throw FormatError("Sides names right, left, up, down, front and back");
    std::vector<BytesView> sides;
    for (const Value& path : *paths) {
        // The sides are loaded as TextAsset to get at the bytes of the files. The list holds views
        // of them; TextureReader::Cube makes the copies.
        const TextAsset* file = Resources::Load<TextAsset>(path.ToText());
        if (!file) throw FormatError("There is no " + path.ToText());
        sides.push_back(file->Data());
    }
    Cubemap* made = TextureReader::Cube(sides);
    // The null also stands for a side whose size could not be read, so this message covers that
    // case too.
    if (!made) throw FormatError("The sides of a cube are squares of one size");
    return made;
}

Object* ReadSprite(std::string_view, BytesView data) {
    // The record is a temporary that lives until the end of this statement, long enough for Single
    // to read from it.
    return SpriteReader::Single(*RecordOf(data));
}

Object* ReadAtlas(std::string_view, BytesView data) {
    return SpriteReader::Atlas(*RecordOf(data));
}

Object* ReadShader(std::string_view path, BytesView data) {
    Shader& made = NewObject<Shader>();
    made.SetName(path);
    // Lets the shader code pull in other text assets by path. nullopt tells ShaderCode::Read that
    // there is no such text.
    made.Use(ShaderCode::Read(TextOf(data), path, [](std::string_view shared) -> std::optional<std::string> {
        const TextAsset* text = Resources::Load<TextAsset>(shared);
        return text ? std::optional(std::string(text->Text())) : std::nullopt;
    }));
    return &made;
}

// A number is a float, a text the path of a picture, a list a colour or vector.
void ReadProperty(Material& material, const std::string& name, const Value& value) {
    const int32_t id = Shader::PropertyId(name);
    if (const std::string* path = value.AsText()) {
        Texture* texture = AssetStore::Needed<Texture>(*path);
        // A missing picture does not fail the material: it is logged, and the property is set to
        // no texture.
        if (!texture) Log::Write(LogKind::Error, &material, "{0}: there is no picture {1}", name, *path);
        material.SetTexture(id, texture);
    } else if (value.AsList()) {
        // Missing numbers keep these defaults, so the colour [1, 0.5, 0] becomes (1, 0.5, 0, 1)
        // and is opaque. Numbers after the fourth are ignored.
        Vector4 vector{0, 0, 0, 1};
        for (int32_t i = 0; i < std::min(value.AsList()->Count(), 4); ++i)
            (&vector.x)[i] = (*value.AsList())[i].ToFloat();
        material.SetVector(id, vector);
    } else {
        material.SetFloat(id, value.ToFloat());
    }
}

Object* ReadMaterial(std::string_view path, BytesView data) {
    const Ref<Dictionary> record = RecordOf(data);
    const std::string shaderName = (*record)["Shader"].ToText();
    // The shader is looked up before the material is made, so an unknown name leaves no half-built
    // object.
    Shader* shader = Shader::Find(shaderName);
    if (!shader) throw FormatError("There is no shader " + shaderName);
    Material& made = NewObject<Material>();
    // "Far/Rock" becomes "Rock". Without a slash rfind gives npos, npos + 1 wraps to 0, and the
    // whole path is the name.
    made.SetName(path.substr(path.rfind('/') + 1));
    made.SetShader(shader);
    // Shader was handled above and is only let through here. Any other unknown key throws, which
    // brings misspellings to light, and so does a Keywords value that is no list.
    for (const auto& [name, value] : *record) {
        if (name.starts_with('_'))
            ReadProperty(made, name, value);
        else if (name == "Queue")
            made.SetQueue(value.ToInt());
        else if (name == "Keywords" && value.AsList())
            for (const Value& keyword : *value.AsList()) made.EnableKeyword(keyword.ToText());
        else if (name != "Shader")
            throw FormatError("A material has Shader, Queue, Keywords and values that begin with _, but no " + name);
    }
    return &made;
}

// The readers are registered while this variable is initialized, with no call from elsewhere, so
// AddReader has to work during static initialization. Picture extensions get two readers, which
// lets one file be loaded as a texture and as a sprite.
[[maybe_unused]] const bool added = [] {
    for (const char* extension : {"png", "jpg", "jpeg", "webp"}) {
        Resources::AddReader(extension, &Guarded<ReadPicture>);
        Resources::AddReader(extension, &Guarded<ReadPictureAsSprite>);
    }
    Resources::AddReader("cube", &Guarded<ReadCube>);
    Resources::AddReader("sprite", &Guarded<ReadSprite>);
    Resources::AddReader("atlas", &Guarded<ReadAtlas>);
    Resources::AddReader("shader", &Guarded<ReadShader>);
    Resources::AddReader("material", &Guarded<ReadMaterial>);
    return true;
}();

} // namespace

} // namespace orvanta
