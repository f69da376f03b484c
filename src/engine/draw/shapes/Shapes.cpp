/*
 * Builds meshes from text and registers the readers for "shapes" and "mesh" files. Shapes::Build
 * reads the text, gathers the included books, lets ShapeModel make the triangles, and merges
 * corners that look the same before it fills the mesh. Positions, colours and bone weights all
 * follow the order of the merged corners, and the triangles are indexes into it.
 */
#include "engine/draw/shapes/Shapes.h"

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/shapes/Occlusion.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

namespace {

struct ShapeFile final : Object {
    ShapeBook Book;
};

// A book goes in before what it includes, and the first book with a name wins, so a file can
// replace parts and colours of its includes. The check at the top also ends circles of includes.
// The list only borrows the books.
void Gather(const ShapeBook& book, std::vector<const ShapeBook*>& books) {
    if (std::ranges::find(books, &book) != books.end()) return;
    books.push_back(&book);
    for (const ShapeLine& line : book.Includes) {
        const ShapeFile* file = AssetStore::Needed<ShapeFile>(line.Word(1));
        if (!file) line.Fail("there is no file \"" + line.Word(1) + "\"");
        Gather(file->Book, books);
    }
}

// Places are rounded to a thousandth, normals and uvs to a fiftieth, and tints to 1/250. Piece and
// IsTelling are left out, as nothing asks for them after the model is made.
uint64_t KeyOf(const ShapeCorner& corner) { // the same for corners that nobody can tell apart
    const Vector3 place = corner.Place * 20;
    const Color tint = corner.Paint.Tint * 5;
    // The two flags take the lowest bits, and the joint is raised by one so that -1 becomes 0.
    uint64_t key = uint64_t(corner.Joint + 1) * 4 + corner.Paint.Glows * 2 + corner.Paint.IsOfTeam;
    for (const float number : {place.x, place.y, place.z, corner.Normal.x, corner.Normal.y, corner.Normal.z, tint.r,
                               tint.g, tint.b, corner.Uv.x, corner.Uv.y}) {
        key = (key + uint64_t(std::lrint(number * 50)) + 1) * 0x9E3779B97F4A7C15u;
        key ^= key >> 29;
    }
    return key;
}

void SetSkin(const ShapeModel& model, std::span<const ShapeCorner> corners, Mesh& into) {
    std::vector<Matrix4> poses(1);
    std::vector<int32_t> boneOfPoint;
    for (const ShapePoint& point : model.Points) {
        // Marks get an entry too, to keep the list in step with the points, though no corner hangs
        // on them. Knee, the mark Foot and Knee2 give 1, 2 and 2.
        boneOfPoint.push_back(int32_t(poses.size()));
        // Joints have a place but no turn or size of their own, so moving back by that place is
        // the whole bind pose.
        if (point.IsJoint) poses.push_back(Placement(point.Place * -1.0f, {}, {1, 1, 1}));
    }
    // A model without joints stays a plain mesh without weights.
    if (poses.size() == 1) return;
    std::vector<BoneWeight> weights;
    for (const ShapeCorner& corner : corners)
        weights.push_back({corner.Joint < 0 ? 0 : boneOfPoint[size_t(corner.Joint)], 1});
    into.SetBoneWeights(std::vector<uint8_t>(corners.size(), 1), weights);
    into.SetBindPoses(std::move(poses));
}

void SetCorners(const ShapeModel& model, std::span<const ShapeCorner> corners, Mesh& into) {
    const Occlusion occlusion(model);
    // The dark of one hidden corner would cover its whole face.
    const float least = model.IsPlain ? 0.55f : 0;
    std::vector<Vector3> places, normals;
    std::vector<Color> colors;
    std::vector<Vector2> uvs, marks;
    for (const ShapeCorner& corner : corners) {
        const ShapePaint& paint = corner.Paint;
        // Lamps count as fully open, since no shadow darkens them.
        const float open = paint.Glows ? 1 : std::max(occlusion.OpenAt(corner.Place, corner.Normal), least);
        places.push_back(corner.Place);
        normals.push_back(corner.Normal);
        colors.push_back({paint.Tint.r, paint.Tint.g, paint.Tint.b, open});
        uvs.push_back(corner.Uv);
        marks.push_back({float(paint.Glows), float(paint.IsOfTeam)});
    }
    into.SetPositions(places);
    into.SetNormals(normals);
    into.SetColors(colors);
    // Only sheets write this uv, so other models go without the channel.
    if (std::ranges::any_of(uvs, [](const Vector2& uv) { return uv.x != 0; })) into.SetUv(0, uvs);
    into.SetUv(1, marks);
}

std::string_view TextOf(BytesView data) {
    return {reinterpret_cast<const char*>(data.data()), data.size()};
}

Object* ReadShapeFile(std::string_view path, BytesView data) {
    ShapeFile& file = NewObject<ShapeFile>();
    file.Book = ShapeBook::Read(TextOf(data), std::string(path) + ".shapes");
    return &file;
}

Object* ReadMesh(std::string_view path, BytesView data) {
    Mesh& mesh = NewObject<Mesh>();
    try {
        Shapes::Build(TextOf(data), std::string(path) + ".mesh", mesh);
        return &mesh;
    } catch (const FormatError& error) {
        Log::Write(LogKind::Error, nullptr, "{0}", error.Message());
        // Nobody else holds the unfinished mesh yet. The caller gets null and the reason is in the
        // log.
        DestroyObject(&mesh);
        return nullptr;
    }
}

// Runs while the program starts; the value is there only to have the readers added.
[[maybe_unused]] const bool added = [] {
    Resources::AddReader("shapes", &ReadShapeFile);
    Resources::AddReader("mesh", &ReadMesh);
    return true;
}();

} // namespace

void Shapes::Build(std::string_view text, std::string_view name, Mesh& into) {
    const ShapeBook own = ShapeBook::Read(text, name);
    std::vector<const ShapeBook*> books;
    Gather(own, books);
    const ShapeModel model = ShapeModel::Make(own.Lines, books);
    // Thrown before Clear, as are the mistakes found above, so a failed build leaves the old mesh
    // as it was.
    if (model.Corners.empty()) throw FormatError(std::string(name) + ": there is no shape");

    std::vector<ShapeCorner> corners;
    std::vector<int32_t> triangles;
    std::unordered_map<uint64_t, int32_t> known(model.Corners.size());
    for (const ShapeCorner& corner : model.Corners) {
        // The first corner with a key stands for all later ones, which only add its index.
        const auto [entry, isNew] = known.try_emplace(KeyOf(corner), int32_t(corners.size()));
        if (isNew) corners.push_back(corner);
        triangles.push_back(entry->second);
    }
    into.Clear();
    SetCorners(model, corners, into);
    into.SetTriangles(triangles);
    SetSkin(model, corners, into);
}

} // namespace orvanta
