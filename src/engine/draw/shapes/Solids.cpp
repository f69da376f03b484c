/*
 * Makes the triangles of a single solid, chosen by the first word of its line. Boxes, plates and
 * slabs become prisms, and tubes, lathes, domes and balls become lathes; both are stacks of rings
 * that AddLoft joins. Rocks build uneven rings of their own, and a sheet writes its two triangles
 * directly. All randomness comes from Solids::Chance, so the same line and seed give the same
 * solid. Solids::Place moves finished corners and keeps them facing outwards.
 */
#include "engine/draw/shapes/Solids.h"

#include "engine/draw/Matrices.h"

namespace orvanta {

namespace {

using Ring = std::vector<Vector3>;
using Outline = std::vector<Vector2>;

constexpr float FaceStep = 0.6f; // large faces are divided, so that occlusion has corners to live on
constexpr int32_t MostSteps = 16;
constexpr float EdgeLight = 1.22f;
constexpr int32_t RoundSides = 12;
constexpr float ThinRadius = 0.15f;
constexpr float MostFacets = 200; // along one side of a rock's profile, and along its radius

// Gives 0 to 1 without jumps: at whole coordinates it is the chance of that grid point, and
// between them it blends the four around. The easing is flat at both ends, so that the grid does
// not show as creases.
float Noise(float x, float y, int32_t seed) {
    const int32_t i = Maths::FloorToInt(x), j = Maths::FloorToInt(y);
    const auto ease = [](float t) { return t * t * (3 - 2 * t); };
    const auto row = [&](int32_t k) {
        return Maths::Lerp(Solids::Chance(i, k, seed), Solids::Chance(i + 1, k, seed), ease(x - float(i)));
    };
    return Maths::Lerp(row(j), row(j + 1), ease(y - float(j)));
}

ShapePaint Brighter(ShapePaint paint, float factor) {
    if (!paint.Glows) paint.Tint = paint.Tint * factor;
    return paint;
}

struct CutLine {
    Outline Points;
    std::vector<bool> IsCut; // of the side that starts at each point
};

// Cuts the sharp outer corners of a line. An open one keeps its ends, and what touches the ground.
CutLine Chamfer(const Outline& points, float bevel, bool isClosed) {
    CutLine line;
    const auto add = [&](Vector2 point, bool isCut) {
        line.Points.push_back(point);
        line.IsCut.push_back(isCut);
    };
    for (size_t i = 0, count = points.size(); i < count; ++i) {
        const Vector2 here = points[i];
        const Vector2 back = points[(i + count - 1) % count] - here, on = points[(i + 1) % count] - here;
        // The first test finds outer corners, provided that the line runs anticlockwise. The
        // second leaves bends wider than about 139 degrees alone: a square corner is cut, that of
        // a regular outline with 12 sides (150 degrees) is not.
        const bool isSharp = back.x * on.y - back.y * on.x < 0 && Dot(Normalized(back), Normalized(on)) > -0.75f;
        // At most 0.4 of either side, so that the cuts at both ends of a side never meet.
        const float size = std::min({bevel, Length(back) * 0.4f, Length(on) * 0.4f});
        const bool cuts = size > 0 && isSharp && (isClosed || (i > 0 && i + 1 < count && here.y > 0));
        // A cut corner becomes two points, and the short side between them is marked as the bevel.
        // With a size of 0.1, the corner (1, 0) of a unit square turns into (0.9, 0) and (1, 0.1).
        if (cuts) add(here + Normalized(back) * size, /*isCut=*/true);
        add(cuts ? here + Normalized(on) * size : here, /*isCut=*/false);
    }
    return line;
}

// Good for one solid: the makers add to _corners, and Make moves them out at the end. The line and
// the paints are borrowed, and there must be at least one paint.
class SolidMaker {
public:
    SolidMaker(const ShapeLine& line, std::span<const ShapePaint> paints, int32_t seed, bool isPlain)
        : _line(line)
        , _paints(paints)
        , _seed(seed)
        , _isPlain(isPlain) {}

    std::vector<ShapeCorner> Make() {
        static const std::map<std::string_view, void (SolidMaker::*)()> makers{
            {"box", &SolidMaker::Box},   {"slab", &SolidMaker::Slab},   {"plate", &SolidMaker::Plate},
            {"tube", &SolidMaker::Tube}, {"lathe", &SolidMaker::Lathe}, {"dome", &SolidMaker::Ball},
            {"ball", &SolidMaker::Ball}, {"rock", &SolidMaker::Rock},   {"sheet", &SolidMaker::Sheet}};
        const auto maker = makers.find(_line.Word(0));
        if (maker == makers.end()) _line.Fail("there is no shape \"" + _line.Word(0) + "\"");
        (this->*maker->second)();
        return std::move(_corners);
    }

private:
    Outline Pairs(size_t least) const { // what follows the first number
        const std::span<const float> numbers = _line.Numbers(1 + 2 * least);
        // One leading number and whole pairs make an odd count, so an even one means that half a
        // point is missing.
        if (numbers.size() % 2 == 0) _line.Fail("the last point lacks a number");
        Outline points;
        for (size_t i = 1; i < numbers.size(); i += 2) points.push_back({numbers[i], numbers[i + 1]});
        return points;
    }
    float Bevel(float thinnest) const { // small things and lamps go without
        if (_isPlain) return 0;
        // Unless the line gives a bevel, it is 18 hundredths of the thinnest size and at most
        // 0.06: a thickness of 0.2 gives 0.036, and 1 gives 0.06.
        return _line.Number("bevel", 0, _paints[0].Glows || thinnest < 0.1f ? 0 : std::min(thinnest * 0.18f, 0.06f));
    }
    Vector2 Taper() const {
        const float x = _line.Number("taper", 0, 1);
        return {x, _line.Number("taper", 1, x)};
    }
    // Goes by the number as written, so a plain tube of 12 sides is still shaded as round though
    // it is built with 8.
    bool IsRound() const { return _line.Numbers(1)[0] >= RoundSides; }
    int32_t Sides() const {
        const int32_t sides = std::clamp(int32_t(_line.Numbers(1)[0]), 3, 64);
        // More than 24 sides become 16, fewer become at most 8: 32 gives 16, 12 gives 8 and 6
        // stays 6.
        return _isPlain ? std::min(sides, sides > 24 ? 16 : 8) : sides;
    }
    // Thin things of a plain model have the fewest: that leaves triangles to more of its shapes.
    int32_t SidesOf(const Outline& profile) const {
        const float radius = std::ranges::max(profile, {}, &Vector2::x).x;
        return _isPlain && radius < ThinRadius ? std::min(Sides(), 5) : Sides();
    }
    int32_t Steps(const Vector3& along) const {
        // A length of 1 gives 2 steps and one of 2 gives 4, so no step is longer than FaceStep
        // until MostSteps is reached.
        return _isPlain ? 1 : std::min(int32_t(Length(along) / FaceStep) + 1, MostSteps);
    }

    void Box() {
        const std::span<const float> size = _line.Numbers(3);
        const float x = size[0] / 2, z = size[2] / 2;
        AddPrism({{-x, -z}, {x, -z}, {x, z}, {-x, z}}, size[1], Bevel(std::min({size[0], size[1], size[2]})));
    }
    void Plate() { AddPrism(Pairs(3), _line.Numbers(1)[0], Bevel(_line.Numbers(1)[0])); }
    void Slab() {
        Plate();
        // Stands the plate up: its thickness now runs along x, centred on 0, and the outline lies
        // along z and y. The axes only change places in a circle, so nothing is mirrored.
        Solids::Place(_corners, Matrices::FromAxes({0, 0, 1}, {1, 0, 0}, {0, 1, 0}, {-_line.Numbers(1)[0] / 2, 0, 0}));
    }
    void Lathe() { AddLathe(Pairs(2), Bevel(Pairs(2)[0].x), _line.Has("open")); }
    void Tube() {
        const float radius = _line.Numbers(3)[1], height = _line.Numbers(3)[2];
        AddLathe({{radius, 0}, {radius * Taper().x, height}}, Bevel(std::min(radius, height)), _line.Has("open"));
    }
    void Ball() {
        Outline arc;
        // Steps from the equator to a pole: 64 sides give 16. A dome starts at the equator, and as
        // the lathe is open it has no floor.
        const int32_t steps = std::max(Sides() / 4, 2);
        for (int32_t i = _line.Word(0) == "dome" ? 0 : -steps; i <= steps; ++i) {
            const float angle = float(i) * Maths::Pi / 2 / float(steps);
            arc.push_back(Vector2{std::cos(angle), std::sin(angle)} * _line.Numbers(2)[1]);
        }
        AddLathe(arc, 0, /*isOpen=*/true);
        // The lathe leaves each band of the profile crisp, which would show as stripes on a ball;
        // the direction from the centre replaces its normals.
        if (IsRound())
            for (ShapeCorner& corner : _corners) corner.Normal = Normalized(corner.Place);
    }
    void Sheet() {
        const std::span<const float> size = _line.Numbers(2);
        // The only solid with uvs. It lies flat, is centred on the origin and faces up only.
        for (const Vector2 uv : {Vector2{0, 0}, {0, 1}, {1, 1}, {0, 0}, {1, 1}, {1, 0}})
            _corners.push_back({{(uv.x - 0.5f) * size[0], 0, (uv.y - 0.5f) * size[1]}, {0, 1, 0}, _paints[0], uv});
    }

    void AddTriangle(const Vector3& a, const Vector3& b, const Vector3& c, const ShapePaint& paint) {
        const Vector3 normal = Cross(b - a, c - a);
        const float area = Length(normal);
        // Other methods rely on this: lids that shrink to a point, poles and bevels of size 0 all
        // give triangles without area, which are dropped here. Written this way round, the test
        // drops NaN too.
        if (!(area > 1e-7f)) return;
        for (const Vector3& place : {a, b, c}) _corners.push_back({place, normal / area, paint});
    }

    // Joins rings of equally many points. Cut rows and columns are the bevels, which are lighter.
    void AddLoft(const std::vector<Ring>& rings, const std::vector<bool>& cutRows,
                 const std::vector<bool>& cutColumns) {
        const size_t count = rings[0].size();
        // The longest step over all rings decides how a side is divided, so that neighbouring rows
        // have the same corners along their common edge and no gaps open.
        std::vector<int32_t> columns(count, 1);
        for (const Ring& ring : rings)
            for (size_t i = 0; i < count; ++i)
                columns[i] = std::max(columns[i], Steps(ring[(i + 1) % count] - ring[i]));
        for (size_t row = 0; row + 1 < rings.size(); ++row) {
            const Ring &low = rings[row], &high = rings[row + 1];
            // Counted for the whole row, so that neighbouring faces meet at the same heights.
            int32_t rows = 1;
            for (size_t i = 0; i < count; ++i) rows = std::max(rows, Steps(high[i] - low[i]));
            for (size_t i = 0; i < count; ++i) {
                const size_t next = (i + 1) % count;
                // On a lid one of the two edges has shrunk to a point. There a cut column is a
                // wedge of the flat face, not a bevel, and must not be lighter.
                const bool isLid = Length(high[next] - high[i]) < 1e-5f || Length(low[next] - low[i]) < 1e-5f;
                const bool isEdge = cutRows[row] || (cutColumns[i] && !isLid);
                AddFace({low[i], low[next], high[i], high[next]}, columns[i], rows,
                        Brighter(_paints[0], isEdge ? EdgeLight : 1));
            }
        }
    }

    void AddFace(const std::array<Vector3, 4>& ends, int32_t columns, int32_t rows, const ShapePaint& paint) {
        const auto at = [&](int32_t u, int32_t v) {
            const float share = float(u) / float(columns);
            return Lerp(Lerp(ends[0], ends[1], share), Lerp(ends[2], ends[3], share), float(v) / float(rows));
        };
        for (int32_t v = 0; v < rows; ++v)
            for (int32_t u = 0; u < columns; ++u) {
                // Both triangles run the same way round, which faces outwards when the rings go
                // from below to above and the outline runs anticlockwise.
                AddTriangle(at(u, v), at(u, v + 1), at(u + 1, v + 1), paint);
                AddTriangle(at(u, v), at(u + 1, v + 1), at(u + 1, v), paint);
            }
    }

    // An outline that is seen whole from its middle, raised from y = 0.
    void AddPrism(Outline outline, float height, float bevel) {
        if (height <= 0) _line.Fail("it has no height");
        float area = 0;
        Vector2 middle;
        for (size_t i = 0; i < outline.size(); ++i) {
            const Vector2 a = outline[i], b = outline[(i + 1) % outline.size()];
            // The sign of this sum tells which way the outline runs. It is turned anticlockwise if
            // need be, as Chamfer and the inset below depend on it.
            area += a.x * b.y - a.y * b.x;
            middle += a / float(outline.size());
        }
        if (area < 0) std::ranges::reverse(outline);
        // A lid needs only two triangles.
        if (_isPlain && outline.size() == 4 && _line.Word(0) == "box") middle = outline[0];
        // Keeps the lower bevel below the upper one, however flat the prism is.
        bevel = std::min(bevel, height * 0.4f);
        const CutLine cut = Chamfer(outline, bevel * 1.4f, /*isClosed=*/true);
        const Vector2 taper = Taper();
        // Without an inset it is the middle of a lid.
        const auto ring = [&](float y, std::optional<float> inset) {
            Ring points;
            for (size_t i = 0, count = cut.Points.size(); i < count; ++i) {
                const Vector2 a = Normalized(cut.Points[i] - cut.Points[(i + count - 1) % count]);
                const Vector2 b = Normalized(cut.Points[(i + 1) % count] - cut.Points[i]);
                // Moves a corner so that both its sides shift by exactly the inset. For directions
                // (1, 0) and (0, 1) this is (-1, 1): an inset of 0.06 moves the corner by 0.06
                // along both axes. The lower limit avoids a division by zero where a side folds
                // back on itself.
                const Vector2 inwards = Vector2{-a.y - b.y, a.x + b.x} / std::max(1 + Dot(a, b), 0.01f);
                const Vector2 p = inset ? cut.Points[i] + inwards * *inset : middle;
                const float share = y / height;
                // Taper draws points towards the axis at x = z = 0, in proportion to the height:
                // with "taper .5" the outline is at 0.75 halfway up.
                points.push_back({p.x * Maths::Lerp(1, taper.x, share), y, p.y * Maths::Lerp(1, taper.y, share)});
            }
            return points;
        };
        // From below: the middle of the floor, its rim, the lower and upper end of the wall, the
        // rim of the lid and its middle. The flags belong to the five bands between them, of which
        // the second and fourth are bevels.
        AddLoft({ring(0, {}), ring(0, bevel), ring(bevel, 0.0f), ring(height - bevel, 0.0f), ring(height, bevel),
                 ring(height, {})},
                {false, true, false, true, false}, cut.IsCut);
    }

    // A profile of (radius, height) from below to above. A side, not a corner, looks to the front.
    void AddLathe(Outline profile, float bevel, bool isOpen) {
        // Points on the axis close the floor and the lid. They must come before Chamfer, which
        // leaves the ends of the profile alone: only with them does the upper rim get its bevel.
        if (!isOpen) {
            profile.insert(profile.begin(), {0, profile[0].y});
            profile.push_back({0, profile.back().y});
        }
        const int32_t sides = SidesOf(profile);
        const CutLine cut = Chamfer(profile, bevel, /*isClosed=*/false);
        std::vector<Ring> rings;
        for (const Vector2& point : cut.Points) {
            Ring& ring = rings.emplace_back();
            // The written radius reaches to the middle of a side, not to a corner: 4 sides and
            // radius 1 give a square 2 wide.
            const float radius = point.x / std::cos(Maths::Pi / float(sides));
            for (int32_t i = 0; i < sides; ++i) {
                const float angle = (float(i) + 0.5f) / float(sides) * 2 * Maths::Pi;
                ring.push_back({std::sin(angle) * radius, point.y, -std::cos(angle) * radius});
            }
        }
        AddLoft(rings, cut.IsCut, std::vector<bool>(size_t(sides)));
        if (!IsRound()) return;
        // The shape is round around the axis and crisp along the profile.
        for (ShapeCorner& corner : _corners) {
            const Vector3 out = Normalized(Vector3{corner.Place.x, 0, corner.Place.z});
            // How far the normal leans sideways is kept, and its direction becomes that of the
            // corner itself. The sign lets inner walls keep pointing inwards.
            const float lean = std::copysign(std::hypot(corner.Normal.x, corner.Normal.z), Dot(out, corner.Normal));
            corner.Normal = Normalized(out * lean + Vector3{0, corner.Normal.y, 0});
        }
    }

    // A lathe of uneven triangles: land, craters, boulders.
    void Rock() {
        const Outline profile = Pairs(2);
        // A plain rock has facets 1.7 times as large and thus fewer triangles, but its roughness
        // follows the written size, so that the outline stays similar.
        const float written = std::max(_line.Numbers(1)[0], 0.05f), facet = _isPlain ? written * 1.7f : written;
        // Bounds both the rings along the profile and the points in a ring before any are made. A
        // radius of 900 with facets of 0.05 would be 18000 facets.
        for (const Vector2& point : profile)
            if (Length(point) / facet > MostFacets) _line.Fail("its facets are too small for its size");
        const float rough = _line.Number("rough", 0, 0.3f) * written;
        std::vector<Ring> rings;
        const auto add = [&](Vector2 point) { rings.push_back(RockRing(point, int32_t(rings.size()), facet, rough)); };
        for (size_t i = 0; i + 1 < profile.size(); ++i) {
            const Vector2 side = profile[i + 1] - profile[i];
            const int32_t steps = std::max(1, int32_t(Length(side) / facet));
            // A side adds its start but not its end, which the next side adds; the last point
            // follows after the loop.
            for (int32_t k = 0; k < steps; ++k) add(profile[i] + side * (float(k) / float(steps)));
        }
        add(profile.back());
        for (size_t row = 0; row + 1 < rings.size(); ++row) AddRockBand(rings[row], rings[row + 1], int32_t(row));
    }

    Ring RockRing(Vector2 point, int32_t row, float facet, float rough) const {
        const float wobble = _line.Number("wobble", 0, 0), square = std::max(_line.Number("square", 0, 2), 1.0f);
        // On the axis a single point will do. Elsewhere the circumference decides: radius 1 with
        // facets of 0.5 gives 12 points.
        const int32_t count = point.x == 0 ? 1 : std::max(5, int32_t(point.x * 2 * Maths::Pi / facet));
        // What is at height 0 stays flat, to be built on.
        const float lift = point.y == 0 ? 0 : rough;
        Ring ring;
        for (int32_t i = 0; i < count; ++i) {
            const auto chance = [&](int32_t axis) { return Solids::Chance(i, row + _seed * 97, axis) * 2 - 1; };
            const float angle = 2 * Maths::Pi * float(i) / float(count), x = std::cos(angle), z = std::sin(angle);
            // The divisor is 1 for "square 2", a circle, and larger powers push the ring towards a
            // square. The noise is read at the direction, not the angle, so the wobble closes
            // without a seam and is the same at all heights.
            const float radius = point.x * (1 + wobble * (Noise(x * 2.6f + 9, z * 2.6f + 9, _seed) * 2 - 1)) /
                                 std::pow(std::pow(std::abs(x), square) + std::pow(std::abs(z), square), 1 / square);
            ring.push_back(
                {x * radius + chance(1) * rough, point.y + chance(2) * lift / 2, z * radius + chance(3) * rough});
        }
        return ring;
    }

    // Joins rings of different sizes. Each triangle takes one step on the ring that lags behind,
    // measured by the middle of its next step, until both have come full circle. From a tip of one
    // point this gives a fan, as the tip's own step has no area and is dropped.
    void AddRockBand(const Ring& low, const Ring& high, int32_t row) {
        for (size_t i = 0, j = 0; i < low.size() || j < high.size();) {
            // The remainder leads the last step back to the first point.
            const Vector3 a = low[i % low.size()], b = high[j % high.size()];
            const bool isLow =
                j == high.size() || (i < low.size() && (2 * i + 1) * high.size() < (2 * j + 1) * low.size());
            const Vector3 c = isLow ? low[++i % low.size()] : high[++j % high.size()];
            AddTriangle(a, b, c, RockPaint(a, b, c, Solids::Chance(int32_t(i), int32_t(j), row)));
        }
    }

    // The paints are those of flat ground, of its patches and of steep faces.
    ShapePaint RockPaint(const Vector3& a, const Vector3& b, const Vector3& c, float chance) const {
        const Vector3 middle = (a + b + c) / 3;
        // Wide patches with smaller ones on top. The weights add up to 1, so the result stays
        // within 0 to 1.
        const float patch = Noise(middle.x / 4.5f, middle.z / 4.5f, _seed) * 0.7f +
                            Noise(middle.x / 1.6f, middle.z / 1.6f, _seed) * 0.3f;
        // Runs from 0 at a slope of about 23 degrees to 1 at about 54.
        const float steep = std::clamp((0.92f - Normalized(Cross(b - a, c - a) * 1e3f).y) * 3, 0.0f, 1.0f);
        ShapePaint paint = _paints[0];
        // Below about 0.29 there is only the first paint and above about 0.71 only the second,
        // with a soft edge between them.
        if (_paints.size() > 1)
            paint.Tint = Lerp(paint.Tint, _paints[1].Tint, std::clamp(patch * 2.4f - 0.7f, 0.0f, 1.0f));
        if (_paints.size() > 2) paint.Tint = Lerp(paint.Tint, _paints[2].Tint, steep);
        // Tells neighbouring facets apart: by up to 1.75 hundredths either way on flat ground and
        // up to 6.75 on steep faces.
        return Brighter(paint, 1 + (chance - 0.5f) * (0.035f + steep * 0.1f));
    }

    const ShapeLine& _line;
    std::span<const ShapePaint> _paints;
    int32_t _seed;
    bool _isPlain;
    std::vector<ShapeCorner> _corners;
};

} // namespace

std::vector<ShapeCorner> Solids::Make(const ShapeLine& line, std::span<const ShapePaint> paints, int32_t seed,
                                      bool isPlain) {
    return SolidMaker(line, paints, seed, isPlain).Make();
}

void Solids::Place(std::span<ShapeCorner> corners, const Matrix4& placement) {
    // Normals need a matrix of their own: under uneven scaling, the one for places would tilt them
    // off their faces.
    const Matrix4 forNormals = Matrices::ForNormals(placement);
    for (ShapeCorner& corner : corners) {
        corner.Place = TransformPoint(placement, corner.Place);
        const Vector3 normal = TransformDirection(forNormals, corner.Normal);
        corner.Normal = normal / std::max(Length(normal), 1e-12f);
    }
    // A mirror turns triangles inside out, and swapping two corners turns them back. The span must
    // therefore hold whole triangles.
    if (!Matrices::Mirrors(placement)) return;
    for (size_t i = 0; i + 2 < corners.size(); i += 3) std::swap(corners[i], corners[i + 2]);
}

// The same three numbers always give the same result, in 65536 steps with both 0 and 1 among them.
// The arithmetic is unsigned because it is meant to overflow, which signed numbers may not do.
float Solids::Chance(int32_t a, int32_t b, int32_t c) {
    uint32_t x = uint32_t(a) * 0x9E3779B1u ^ uint32_t(b) * 0x85EBCA77u ^ uint32_t(c) * 0xC2B2AE3Du ^ 0x27D4EB2Fu;
    x = (x ^ x >> 15) * 0x2C1B3C6Du;
    x = (x ^ x >> 12) * 0x297A2D39u;
    return float((x ^ x >> 15) & 0xffff) / 65535;
}

} // namespace orvanta
