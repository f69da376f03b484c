// Meshes from the files of content/: a .glb of a modelling program, or a shape in words (.mesh).
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Resources.h"

namespace orvanta {

namespace {

// Binary glTF: a JSON text and the bytes that it describes. Only meshes and skins are read. Its x axis points to the
// other side than ours; mirroring it also turns the triangles the way we want them.
class GlbFile {
public:
    // After a header of twelve bytes come chunks, each with a length and a kind of four bytes and
    // then its bytes. The smallest file let in is 20 bytes: the header and the head of one chunk.
    explicit GlbFile(BytesView data) {
        if (data.size() < 20 || Number(data, 0) != 0x46546C67 || Number(data, 4) != 2)
            throw FormatError("This is no glTF 2");
        // Fewer than eight bytes left over at the end are no chunk head, and the loop ends before
        // them.
        for (size_t at = 12; at + 8 <= data.size();) {
            const size_t size = Number(data, at), kind = Number(data, at + 4);
            at += 8;
            // Written as a subtraction because `at` is never beyond the end here, while `at +
            // size` could wrap around where size_t has 32 bits.
            if (size > data.size() - at) throw FormatError("The file is cut off");
            const BytesView chunk = data.subspan(at, size);
            // Chunks of other kinds are stepped over. The text must be taken with its length, as
            // nothing ends it with a zero.
            if (kind == 0x4E4F534A) _root = Json::Read({reinterpret_cast<const char*>(chunk.data()), size});
            // Only a view is kept, so the data given to the constructor must live as long as this
            // object reads from it.
            if (kind == 0x004E4942) _bytes = chunk;
            at += size;
        }
        // Root() follows the pointer without looking, so no object may come into being without a
        // dictionary at the top.
        if (!_root.AsDictionary()) throw FormatError("The file describes nothing");
    }

    // Goes through the flat list of nodes, not the tree. A mesh that two nodes name is read twice,
    // once for each placement. `primitives` and `parts` grow in step: Join lays the vertices out
    // in that order, and ReadSkin counts on it when it lines the weights up with them.
    void Read(Mesh& into) {
        const List* nodes = ListOf(Root(), "nodes");
        std::vector<Ref<Mesh>> primitives;
        std::vector<MeshPart> parts;
        const Dictionary* skin = nullptr;
        for (int32_t i = 0; nodes && i < nodes->Count(); ++i) {
            const Dictionary& node = Record((*nodes)[i]);
            if (!node.Contains("mesh")) continue;
            const bool isSkinned = node.Contains("skin");
            if (isSkinned) skin = &Entry("skins", node["skin"].ToInt());
            // glTF places a skinned mesh by its joints alone, so the node's own placement is left
            // out and the vertices stay in the space that the bind poses expect.
            const Matrix4 place = isSkinned ? Matrix4() : PlaceOf(i, 0);
            const List* own = ListOf(Entry("meshes", node["mesh"].ToInt()), "primitives");
            for (const Value& primitive : *Needed(own, "primitives")) {
                primitives.push_back(New<Mesh>());
                ReadPrimitive(Record(primitive), *primitives.back());
                parts.push_back({primitives.back(), place});
            }
        }
        if (parts.empty()) throw FormatError("The file has no mesh");
        // The vertices have to be joined before ReadSkin gives them their weights.
        Join(parts, into);
        if (skin) ReadSkin(*skin, primitives, into);
    }

private:
    // The lowest byte comes first: 02 01 00 00 is 258. The top byte is widened to unsigned before
    // the shift, as it could otherwise run into the sign of an int. The caller sees to it that
    // four bytes are there.
    static uint32_t Number(BytesView data, size_t at) {
        return data[at] | data[at + 1] << 8 | data[at + 2] << 16 | static_cast<uint32_t>(data[at + 3]) << 24;
    }
    static const List* ListOf(const Dictionary& record, std::string_view key) { return record[key].AsList(); }
    // Turns a null pointer into a FormatError, so that callers can follow the result at once.
    template <class T> static const T* Needed(const T* value, std::string_view what) {
        return value ? value : throw FormatError(Format("{0} is missing", what));
    }
    static const Dictionary& Record(const Value& value) { return *Needed(value.AsDictionary(), "A record"); }
    const Dictionary& Root() const { return *_root.AsDictionary(); }
    // Indices come from the file, so each one is held against the length of its list before use.
    const Dictionary& Entry(std::string_view list, int32_t index) const {
        const List& entries = *Needed(ListOf(Root(), list), list);
        if (index < 0 || index >= entries.Count()) throw FormatError(Format("{0} has no number {1}", list, index));
        return Record(entries[index]);
    }

    // A matrix wins over the three separate parts. Its numbers are copied in the file's order,
    // column by column, so the translation lands in m[12] to m[14]; numbers that are absent keep
    // those of the identity.
    Matrix4 OwnPlace(const Dictionary& node) const {
        Matrix4 place;
        if (const List* matrix = ListOf(node, "matrix")) {
            for (int32_t i = 0; i < 16 && i < matrix->Count(); ++i) place.m[i] = (*matrix)[i].ToFloat();
            return place;
        }
        // Translation in 0 to 2, rotation in 3 to 6, scale in 7 to 9. The start values change
        // nothing: no shift, the quaternion (0, 0, 0, 1) and a scale of 1.
        float parts[10] = {0, 0, 0, 0, 0, 0, 1, 1, 1, 1};
        int32_t first = 0;
        for (const auto& [key, count] : {std::pair("translation", 3), {"rotation", 4}, {"scale", 3}}) {
            if (const List* numbers = ListOf(node, key))
                for (int32_t i = 0; i < count && i < numbers->Count(); ++i) parts[first + i] = (*numbers)[i].ToFloat();
            // Moves on even when the key is absent, or the scale would land in the rotation's
            // numbers.
            first += count;
        }
        return Placement({parts[0], parts[1], parts[2]}, {parts[3], parts[4], parts[5], parts[6]},
                         {parts[7], parts[8], parts[9]});
    }

    // From the node up to the root, in the file's own axes.
    Matrix4 PlaceOf(int32_t index, int32_t depth) const {
        // Nodes name their children but not their parent, so the lists of all nodes are searched
        // for this index. With node 2 a child of node 0, the result is the place of 0 times the
        // own place of 2: the parent acts last. The depth ends the climb at 64 steps, so nodes
        // that are each other's children cannot make it go on for ever.
        const List& nodes = *ListOf(Root(), "nodes");
        const Matrix4 own = OwnPlace(Record(nodes[index]));
        for (int32_t parent = 0; parent < nodes.Count() && depth < 64; ++parent)
            if (const List* children = ListOf(Record(nodes[parent]), "children"))
                for (const Value& child : *children)
                    if (child.AsInt() == index) return PlaceOf(parent, depth + 1) * own;
        return own;
    }

    // Any accessor as floats, `components` each; what the file has less reads as 0.
    std::vector<float> Floats(const Value& accessorIndex, int32_t components) const {
        // The result holds `count * components` floats. Components that the file has beyond those
        // asked for are dropped: a VEC4 read as 3 gives x, y and z.
        const Dictionary& accessor = Entry("accessors", accessorIndex.ToInt());
        static constexpr std::pair<std::string_view, int32_t> Types[] = {
            {"SCALAR", 1}, {"VEC2", 2}, {"VEC3", 3}, {"VEC4", 4}, {"MAT4", 16}};
        const auto type =
            std::ranges::find(Types, accessor["type"].ToText(), [](auto& t) { return std::string(t.first); });
        if (type == std::end(Types)) throw FormatError("An accessor has a type that no mesh uses");
        const int32_t kind = accessor["componentType"].ToInt(), own = type->second;
        // The kinds let through here are the ones that ReadNumber knows; it takes whatever it does
        // not name as a float.
        if (kind < 5120 || kind > 5126 || kind == 5124) throw FormatError("An accessor has an unknown kind of number");
        const size_t size = kind == 5126 || kind == 5125 ? 4 : kind == 5122 || kind == 5123 ? 2 : 1;
        const int64_t count = accessor["count"].ToLong();
        const Dictionary& view = Entry("bufferViews", accessor["bufferView"].ToInt());
        // Without a stride the elements lie close together: 12 bytes apart for a VEC3 of floats.
        // With one, several streams may be interleaved.
        const int64_t stride =
            view.Contains("byteStride") ? view["byteStride"].ToLong() : static_cast<int64_t>(size) * own;
        const int64_t start = view["byteOffset"].ToLong() + accessor["byteOffset"].ToLong();
        const int64_t bytes = static_cast<int64_t>(_bytes.size()), element = static_cast<int64_t>(size) * own;
        const auto fits = [&](int64_t number) {
            return number >= 0 && number <= bytes;
        }; // The limits see to it that nothing wraps around.
        // The last element needs only its own size, not a whole stride. With start 100, 3
        // elements, stride 16 and 12 bytes each, the end is 100 + 32 + 12 = 144, which must not
        // exceed the bytes there are. An empty accessor needs only a start inside them.
        if (!fits(count) || !fits(start) || stride < 1 || stride > 252 ||
            (count && start + (count - 1) * stride + element > bytes))
            throw FormatError("An accessor leads out of the file");

        const bool isShare = accessor["normalized"].ToBool();
        // Starts out as zeros, which is what the components keep that the loop does not reach.
        std::vector<float> floats(static_cast<size_t>(count) * components);
        for (int64_t i = 0; i < count; ++i)
            for (int32_t c = 0; c < std::min(own, components); ++c)
                floats[i * components + c] = ReadNumber(start + i * stride + c * size, kind, isShare);
        return floats;
    }

    // `at` must already be checked, as Floats does for the whole accessor. The argument of the
    // lambda only picks the type and serves as the place to read into; the bytes are copied
    // because a number may lie at an address that does not suit its type.
    float ReadNumber(size_t at, int32_t kind, bool isShare) const {
        auto read = [&]<class T>(T number) {
            std::memcpy(&number, &_bytes[at], sizeof number);
            const float value = static_cast<float>(number);
            // A share is divided by the largest number of its type: of a uint8_t, 255 becomes 1
            // and 51 becomes 0.2. Signed types reach one step further down, so -128 / 127 is held
            // at -1. Floats are taken as they are.
            if constexpr (std::is_integral_v<T>)
                if (isShare) return std::max(value / static_cast<float>(std::numeric_limits<T>::max()), -1.0f);
            return value;
        };
        switch (kind) {
        case 5120:
            return read(int8_t());
        case 5121:
            return read(uint8_t());
        case 5122:
            return read(int16_t());
        case 5123:
            return read(uint16_t());
        case 5125:
            return read(uint32_t());
        default:
            return read(float());
        }
    }

    // The positions come first, as their number is the one that every other stream must match.
    void ReadPrimitive(const Dictionary& primitive, Mesh& into) const {
        const Dictionary& streams = Record(primitive["attributes"]);
        const std::vector<float> places = Floats(streams["POSITION"], 3);
        const size_t count = places.size() / 3;
        std::vector<Vector3> vectors(count);
        // Fills the one shared buffer and returns a view of it, which holds good only until the
        // next call.
        auto gather3 = [&](const std::vector<float>& from) {
            if (from.size() != count * 3) throw FormatError("The streams of a mesh differ in length");
            for (size_t i = 0; i < count; ++i) vectors[i] = {from[i * 3], from[i * 3 + 1], from[i * 3 + 2]};
            return std::span<const Vector3>(vectors);
        };
        into.SetPositions(gather3(places));
        if (streams.Contains("NORMAL")) into.SetNormals(gather3(Floats(streams["NORMAL"], 3)));
        std::vector<Vector4> wide(count);
        auto gather4 = [&](const std::vector<float>& from) {
            if (from.size() != count * 4) throw FormatError("The streams of a mesh differ in length");
            for (size_t i = 0; i < count; ++i)
                wide[i] = {from[i * 4], from[i * 4 + 1], from[i * 4 + 2], from[i * 4 + 3]};
        };
        if (streams.Contains("TANGENT")) {
            gather4(Floats(streams["TANGENT"], 4));
            into.SetTangents(wide);
        }
        if (streams.Contains("COLOR_0")) {
            gather4(Floats(streams["COLOR_0"], 4));
            std::vector<Color> colors(count);
            // Floats fills an absent fourth component with 0, which would make the colours of a
            // VEC3 invisible, so the type decides whether alpha is read or is 1.
            const bool hasAlpha = Entry("accessors", streams["COLOR_0"].ToInt())["type"].ToText() == "VEC4";
            for (size_t i = 0; i < count; ++i) colors[i] = {wide[i].x, wide[i].y, wide[i].z, hasAlpha ? wide[i].w : 1};
            into.SetColors(colors);
        }
        for (int32_t set = 0; set < 4; ++set) {
            const std::string key = "TEXCOORD_" + std::to_string(set);
            if (!streams.Contains(key)) continue;
            // Read four wide only to share gather4; z and w are not used. A v of 0.25 becomes
            // 0.75.
            gather4(Floats(streams[key], 4));
            std::vector<Vector2> uv(count);
            for (size_t i = 0; i < count; ++i) uv[i] = {wide[i].x, 1 - wide[i].y}; // the file counts from the top
            into.SetUv(set, uv);
        }
        ReadWeights(streams, count, into);
        // Without indices each three vertices in a row are a triangle: 0, 1, 2, then 3, 4, 5.
        std::vector<int32_t> triangles(count);
        if (primitive.Contains("indices")) {
            const std::vector<float> indices = Floats(primitive["indices"], 1);
            triangles.resize(indices.size());
            std::ranges::transform(indices, triangles.begin(), Maths::ToInt);
        } else {
            std::iota(triangles.begin(), triangles.end(), 0);
        }
        into.SetTriangles(triangles);
    }

    // Bones and shares mean nothing without each other, so unless both streams are there the
    // primitive stays without weights; ReadSkin makes up for that.
    void ReadWeights(const Dictionary& streams, size_t count, Mesh& into) const {
        if (!streams.Contains("JOINTS_0") || !streams.Contains("WEIGHTS_0")) return;
        const std::vector<float> bones = Floats(streams["JOINTS_0"], 4), shares = Floats(streams["WEIGHTS_0"], 4);
        if (bones.size() != count * 4 || shares.size() != count * 4)
            throw FormatError("The streams of a mesh differ in length");
        std::vector<uint8_t> bonesPerVertex(count);
        std::vector<BoneWeight> weights;
        for (size_t i = 0; i < bones.size(); ++i) {
            // Empty slots are dropped. A vertex with bones 3, 5, 0, 0 and shares 0.75, 0.25, 0, 0
            // gets a count of 2 and the pairs (3, 0.75) and (5, 0.25). The pairs carry no vertex
            // number: only their order and the counts tell whose they are.
            if (shares[i] <= 0) continue;
            ++bonesPerVertex[i / 4];
            weights.push_back({Maths::ToInt(bones[i]), shares[i]});
        }
        into.SetBoneWeights(bonesPerVertex, weights);
    }

    // One sub-mesh for each primitive, so that each can have a material of its own.
    static void Join(std::vector<MeshPart>& parts, Mesh& into) {
        // The mirror stands on the left, so it acts after the part's own placement and turns the x
        // of the finished scene.
        Matrix4 mirror;
        mirror.m[0] = -1;
        for (MeshPart& part : parts) part.Placement = mirror * part.Placement;
        std::vector<std::vector<int32_t>> triangles;
        int32_t first = 0;
        into.Combine(parts);
        const auto all = into.Triangles();
        for (const MeshPart& part : parts) {
            const size_t count = part.Source->Triangles().size();
            // The joined list holds the triangles part after part: parts of 6 and 3 indices give
            // the ranges 0 to 6 and 6 to 9. All ranges are copied out before the loop below,
            // because it writes to the very mesh that they come from.
            triangles.emplace_back(all.begin() + first, all.begin() + first + static_cast<int32_t>(count));
            first += static_cast<int32_t>(count);
        }
        for (size_t i = 0; i < triangles.size(); ++i) into.SetTriangles(triangles[i], static_cast<int32_t>(i));
    }

    // Puts the weights of the whole mesh together from the primitives, in the order in which Join
    // merged their vertices.
    void ReadSkin(const Dictionary& skin, const std::vector<Ref<Mesh>>& primitives, Mesh& into) const {
        std::vector<uint8_t> bonesPerVertex;
        std::vector<BoneWeight> weights;
        for (const Ref<Mesh>& primitive : primitives) {
            const auto counts = primitive->BonesPerVertex();
            const auto own = primitive->BoneWeights();
            // A primitive without weights still needs a count of 0 for each vertex, or the counts
            // of those behind it would fall to the wrong vertices. The insertion below then adds
            // nothing.
            if (counts.empty()) bonesPerVertex.resize(bonesPerVertex.size() + primitive->VertexCount());
            bonesPerVertex.insert(bonesPerVertex.end(), counts.begin(), counts.end());
            weights.insert(weights.end(), own.begin(), own.end());
        }
        into.SetBoneWeights(bonesPerVertex, weights);

        const List& joints = *Needed(ListOf(skin, "joints"), "joints");
        // Joints for which the file has no matrix keep the identity.
        std::vector<Matrix4> poses(joints.Count());
        if (skin.Contains("inverseBindMatrices")) {
            const std::vector<float> numbers = Floats(skin["inverseBindMatrices"], 16);
            for (size_t i = 0; i < poses.size() && (i + 1) * 16 <= numbers.size(); ++i) {
                std::copy_n(&numbers[i * 16], 16, poses[i].m);
                // The pose is mirrored on both sides.
                for (int place : {1, 2, 4, 8, 12}) poses[i].m[place] = -poses[i].m[place];
            }
        }
        into.SetBindPoses(std::move(poses));
    }

    Value _root;
    BytesView _bytes;
};

Object* ReadGlb(std::string_view path, BytesView data) {
    // The mesh is made before the file is read, so a failure halfway leaves one that is partly
    // filled; it is destroyed below, and the caller gets null and a line in the log.
    Mesh& made = NewObject<Mesh>();
    try {
        GlbFile(data).Read(made);
        return &made;
    } catch (const Error& error) {
        Log::Write(LogKind::Error, nullptr, "{0}: {1}", path, error.Message());
        DestroyObject(&made);
        return nullptr;
    }
}

// Runs while the program's globals are set up, which registers the reader without a call from
// elsewhere. The variable exists only for that.
[[maybe_unused]] const bool added = [] {
    Resources::AddReader("glb", &ReadGlb);
    return true;
}();

} // namespace

} // namespace orvanta
