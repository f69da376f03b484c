// Merging many meshes into one: hundreds of walls, within the frame in which the player drags them.
#include "engine/base/Log.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/Mesh.h"

namespace orvanta {

namespace {

// Points into the caller's parts and the source meshes, so neither may change while pieces are in
// use.
struct Piece {
    const Mesh* Source;
    const Matrix4* Placement;
    std::span<const int32_t> Triangles;
};

// The target itself is left out, since its streams are overwritten while the pieces are still
// being read. Skipped parts are logged together in one message, and the rest are still combined.
std::vector<Piece> UsablePieces(std::span<const MeshPart> parts, const Mesh& into) {
    std::vector<Piece> pieces;
    pieces.reserve(parts.size());
    int32_t skipped = 0;
    for (const MeshPart& part : parts)
        if (part.Source && part.Source->IsReadable() && part.Source.Get() != &into)
            pieces.push_back({part.Source.Get(), &part.Placement, part.Source->Triangles(part.SubMesh)});
        else
            ++skipped;
    if (skipped)
        Log::Write(LogKind::Error, &into, "{0} of {1} meshes to combine are missing or unreadable", skipped,
                   parts.size());
    return pieces;
}

// One stream of the result: each piece's own values, or the same value for all its vertices when it has none.
template <class T>
void Gather(std::span<const Piece> pieces, size_t count, const T& missing, std::vector<T>& into, auto stream,
            auto convert) {
    into.clear();
    // A stream that no piece has stays absent, which spares its room in the result.
    if (std::ranges::none_of(pieces, [&](const Piece& piece) { return !stream(*piece.Source).empty(); })) return;
    into.resize(count);
    T* to = into.data();
    for (const Piece& piece : pieces) {
        const auto values = stream(*piece.Source);
        const size_t size = piece.Source->VertexCount();
        if (values.empty())
            std::fill_n(to, size, missing);
        else
            convert(piece, values, to);
        // Moves on by the piece's whole vertex count, with or without values, so that all streams
        // stay in step with each other and with the joined indices.
        to += size;
    }
}

void Copy(const Piece&, auto values, auto* to) {
    std::ranges::copy(values, to);
}

Vector3 Unit(const Vector3& v) { // without the tolerance of Normalized: placements may shrink to almost nothing
    const float square = v.x * v.x + v.y * v.y + v.z * v.z;
    // A vector of length 0 is returned as it is rather than divided by 0.
    return square > 0 ? v * (1 / std::sqrt(square)) : v;
}

std::vector<int32_t> JoinedTriangles(std::span<const Piece> pieces) {
    size_t corners = 0;
    for (const Piece& piece : pieces) corners += piece.Triangles.size();
    std::vector<int32_t> joined(corners);
    int32_t* to = joined.data();
    int32_t first = 0;
    for (const Piece& piece : pieces) {
        // Mirroring turns a triangle's winding round, so its last two corners are swapped to keep
        // the same side in front. After a piece of 4 vertices, the corners 0, 1, 2 become 4, 5, 6,
        // or 4, 6, 5 when mirrored.
        const bool turns = Matrices::Mirrors(*piece.Placement);
        for (size_t i = 0; i < piece.Triangles.size(); i += 3, to += 3) {
            to[0] = first + piece.Triangles[i];
            to[1] = first + piece.Triangles[i + (turns ? 2 : 1)];
            to[2] = first + piece.Triangles[i + (turns ? 1 : 2)];
        }
        // Counts all the source's vertices, even those that the chosen sub-mesh does not use,
        // because Gather copies them all.
        first += piece.Source->VertexCount();
    }
    return joined;
}

// A placement taken apart once: this runs for every vertex of every wall.
struct Mover {
    explicit Mover(const Matrix4& matrix)
        : X(Matrices::Column(matrix, 0))
        , Y(Matrices::Column(matrix, 1))
        , Z(Matrices::Column(matrix, 2))
        , Origin(Matrices::Column(matrix, 3)) {}
    Vector3 Point(const Vector3& p) const { return Direction(p) + Origin; }
    // Leaves out the origin, as directions do not move with a placement.
    Vector3 Direction(const Vector3& v) const { return X * v.x + Y * v.y + Z * v.z; }

    // When it only turns and scales evenly, unit vectors stay of one length, which is then made 1.
    bool MakeEven() {
        const float size = Dot(X, X);
        const float skew = std::abs(Dot(X, Y)) + std::abs(Dot(X, Z)) + std::abs(Dot(Y, Z));
        const float uneven = std::abs(Dot(Y, Y) - size) + std::abs(Dot(Z, Z) - size);
        // The limit grows with the size, so tiny and huge placements are judged alike. Written as
        // a negation, the first test also turns away a size that is not a number.
        if (!(size > 0) || skew + uneven > size * 1e-5f) return false;
        const float factor = 1 / std::sqrt(size);
        X *= factor;
        Y *= factor;
        Z *= factor;
        return true;
    }
    Vector3 X, Y, Z, Origin;
};

} // namespace

// Gathers each stream from all usable pieces in the same order, then joins their triangles into
// one sub-mesh. A source listed twice has its vertices copied twice, each time under its own
// placement.
void Mesh::Combine(std::span<const MeshPart> parts) {
    const std::vector<Piece> pieces = UsablePieces(parts, *this);
    size_t vertices = 0;
    for (const Piece& piece : pieces) vertices += piece.Source->VertexCount();
    _boneWeights.clear();
    _bonesPerVertex.clear();
    _isReadable = true;
    SetCount(vertices);

    Gather(
        pieces, vertices, Vector3{}, _positions, [](const Mesh& m) { return m.Positions(); },
        [](const Piece& piece, auto values, Vector3* to) {
            const Mover place(*piece.Placement);
            for (const Vector3& value : values) *to++ = place.Point(value);
        });
    Gather(
        pieces, vertices, Vector3{0, 1, 0}, _normals, [](const Mesh& m) { return m.Normals(); },
        [](const Piece& piece, auto values, Vector3* to) {
            // Uneven scaling would tilt normals off their surface if they were moved like points,
            // hence the separate matrix. An even scale of 2 gives it axes of length 4, which
            // MakeEven brings back to 1.
            Mover turn(Matrices::ForNormals(*piece.Placement));
            if (turn.MakeEven())
                for (const Vector3& value : values) *to++ = turn.Direction(value);
            else
                for (const Vector3& value : values) *to++ = Unit(turn.Direction(value));
        });
    Gather(
        pieces, vertices, Vector4{1, 0, 0, 1}, _tangents, [](const Mesh& m) { return m.Tangents(); },
        [](const Piece& piece, auto values, Vector4* to) {
            // The w of a tangent gives the side on which the third axis lies, and mirroring swaps
            // it.
            const float side = Matrices::Mirrors(*piece.Placement) ? -1.0f : 1.0f;
            for (const Vector4& value : values) {
                // Tangents lie along the surface, so they take the placement itself and not the
                // matrix for normals.
                const Vector3 turned = Unit(Mover(*piece.Placement).Direction({value.x, value.y, value.z}));
                *to++ = {turned.x, turned.y, turned.z, value.w * side};
            }
        });
    Gather(
        pieces, vertices, Color{1, 1, 1, 1}, _colors, [](const Mesh& m) { return m.Colors(); },
        [](auto&... all) { Copy(all...); });
    // One piece with float colors makes the whole result use floats. Pieces without colors do not
    // matter, as their white fits into bytes exactly.
    _hasByteColors = std::ranges::all_of(
        pieces, [](const Piece& p) { return p.Source->_hasByteColors || p.Source->_colors.empty(); });
    for (int32_t set = 0; set < 4; ++set) {
        Gather(
            pieces, vertices, Vector4{}, _uv[set], [set](const Mesh& m) { return m.Uv(set); },
            [](auto&... all) { Copy(all...); });
        // Pieces without this set were filled with zeros, so leaving out z and w loses nothing for
        // them.
        _hasFlatUv[set] = std::ranges::all_of(
            pieces, [set](const Piece& p) { return p.Source->_hasFlatUv[set] || p.Source->_uv[set].empty(); });
    }

    _subMeshes.assign(1, JoinedTriangles(pieces));
    ++_indexRevision;
    _boundsKnown = false;
    // Works the bounds out now from the new positions, so later calls find them ready.
    LocalBounds();
}

} // namespace orvanta
