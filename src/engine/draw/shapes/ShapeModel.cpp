/*
 * Turns lines of shapes into one list of triangles and points. ShapeModel::Make hands its lines to
 * a Modeller, whose MakePart walks them in order; AddCopies makes the body of a line with MakeOne,
 * which calls Solids or goes back into MakePart for a used part, and Append puts it in place.
 * Settings go down by value and bodies come back up, while the work, the piece numbers and the
 * occlusion flag are shared by the whole build. Names, ground and the triangle budget are settled
 * once everything stands together.
 */
#include "engine/draw/shapes/ShapeModel.h"

#include "engine/draw/Matrices.h"

namespace orvanta {

namespace {

// Models also come from servers, and a few lines can ask for any number of copies.
constexpr int32_t MostDepth = 16;
// Work is counted in corners, with 100 more for a line that is read and 10 more for a copy, so
// that lines and copies without triangles cost something too.
constexpr size_t MostWork = 2'000'000, MostPoints = 1000;

// Corners stand three to a triangle. The joint of a corner and the parent of a point are indexes
// into Points of the same body, with -1 for none; Append shifts them when one body goes into
// another.
struct Body {
    std::vector<ShapeCorner> Corners;
    std::vector<ShapePoint> Points;
};

// Handed on by value: a change holds for the later lines of the same part and for what they use,
// but does not reach the line that used the part.
struct Setting { // what a part inherits from the line that uses it
    float Level = 1;
    int32_t Seed = 0, Depth = 0;
    bool IsTelling = false;
    // The old name, then the new one, with the outermost repaints first. The views point into the
    // words of the lines, which must outlive the build.
    std::vector<std::pair<std::string_view, std::string_view>> Repaints;
};

Matrix4 Turned(float degrees) {
    return Placement({}, FromEuler({0, degrees, 0}), {1, 1, 1});
}

// The numbers after "scatter" are the count, the nearest and farthest distance, the smallest and
// largest size, and the first and last angle. The places depend on the line and the seed alone, so
// that a model comes out the same at each load.
std::vector<Matrix4> ScatteredPlaces(const ShapeLine& line, int32_t seed) {
    std::vector<Matrix4> places;
    const auto between = [&](size_t index, float share, float low, float high) {
        return Maths::Lerp(line.Number("scatter", index, low), line.Number("scatter", index + 1, high), share);
    };
    for (int32_t i = 0, count = int32_t(line.Number("scatter", 0, 1)); i < count; ++i) {
        const auto chance = [&](int32_t which) { return Solids::Chance(i, seed, which); };
        // Copies share out the angle in equal slices and are random only within their own: of 4
        // copies over 0 to 360 degrees, the second lies between 90 and 180.
        const Quaternion way = FromEuler({0, between(5, (float(i) + chance(1)) / float(count), 0, 360), 0});
        // The product of two chances leans towards 0, about a quarter on average, so there are
        // many small copies and few large ones.
        const float size = between(3, chance(3) * chance(5), 1, 1);
        places.push_back(Placement(way * Vector3{0, 0, between(1, chance(2), 0, 1)}, FromEuler({0, chance(4) * 360, 0}),
                                   {size, size, size}));
    }
    return places;
}

std::vector<Matrix4> OrderedPlaces(const ShapeLine& line) {
    const float inRow = line.Number("row", 0, 1), around = line.Number("around", 0, 1);
    // Checked before the loops, so that the list of places stays bounded; "mirror" may still
    // double it.
    if (inRow < 1 || around < 1 || inRow * around > 10000) line.Fail("the number of copies makes no sense");
    const Vector3 step{line.Number("row", 1, 0), line.Number("row", 2, 0), line.Number("row", 3, 0)};
    std::vector<Matrix4> places;
    for (float turn = 0; turn < around; ++turn) {
        // The numbers after "around" are the count, the first angle and the step. Without a step
        // the circle is shared evenly: "around 3" turns by 0, 120 and 240 degrees.
        const Matrix4 turned = Turned(line.Number("around", 1, 0) + turn * line.Number("around", 2, 360 / around));
        // The mirror stands outside the step of the row, so a mirrored row runs the other way: a
        // copy at x = 2 gets its twin at x = -2.
        for (const float side : {1.0f, -1.0f})
            for (float i = 0; i < inRow && (side > 0 || line.Has("mirror")); ++i)
                places.push_back(turned * Placement({}, {}, {side, 1, 1}) * Placement(step * i, {}, {1, 1, 1}));
    }
    return places;
}

// "on" and "paint" are missing here because ReadWords must also deal with the names after them.
// Options are looked up before colours, so a colour with one of these names cannot be put on a
// shape.
bool IsOption(std::string_view word) {
    static constexpr std::array<std::string_view, 18> options{
        "at",   "turn",  "scale", "bevel", "taper",  "mirror", "around", "row",   "scatter",
        "from", "until", "open",  "rough", "wobble", "square", "seed",   "level", "telling"};
    return std::ranges::find(options, word) != options.end();
}

class Modeller {
public:
    Modeller(std::span<const ShapeBook* const> books, ShapeModel& model) : _books(books), _model(model) {}

    // The order of lines matters: "level", "paint" and "joint" act on the lines below them, up to
    // the end of the part.
    Body MakePart(std::span<const ShapeLine> lines, Setting setting) {
        Body body;
        int32_t joint = -1;
        for (const ShapeLine& line : lines) {
            // Both ends count: at level 2, "until 1" and "from 3" are left out and "from 2" stays.
            // A line that is left out costs no work, and its other words are not checked.
            if (setting.Level < line.Number("from", 0, 0) || setting.Level > line.Number("until", 0, 999)) continue;
            Spend(100, line);
            // A "joint" with "at" makes a new one, which hangs on the root unless "on" names
            // another; without "at" it goes back to an earlier joint. "plain" is passed over, as
            // ShapeModel::Make has already read it.
            const std::string& kind = line.Word(0);
            if (kind == "occlusion")
                SetOcclusion(line);
            else if (kind == "level")
                setting.Level = line.Numbers(1)[0];
            else if (kind == "paint")
                Repaint(line, 1, setting);
            else if (kind == "joint")
                joint = line.Has("at") ? AddPoint(body, line, JointOf(body, line, -1)) : Find(body, line, line.Word(1));
            else if (kind != "plain")
                AddCopies(body, line, setting, JointOf(body, line, joint));
        }
        return body;
    }

private:
    void Spend(size_t work, const ShapeLine& line) {
        if ((_work += work) > MostWork) line.Fail("the model is too large");
    }

    void SetOcclusion(const ShapeLine& line) { // what is added to a model has no say in it
        // Only the first such line that is reached can count, and only while no solid has been
        // made.
        if (std::exchange(_isOcclusionSet, true) || !_pieces.empty()) return;
        _model.OcclusionReach = std::max(line.Numbers(1)[0], 0.0f);
        // A reach of 0 takes the ground away as well, so that the undersides are kept.
        _model.HasGround = !line.Has("floats") && _model.OcclusionReach > 0;
    }

    // Gives -1 for the root. Names are still as written here, since the numbers are added after
    // the build; among several joints called "Knee" the first is found. Marks do not count, as
    // nothing can hang on them.
    static int32_t Find(const Body& body, const ShapeLine& line, std::string_view name) {
        if (name == "Root") return -1;
        for (size_t i = 0; i < body.Points.size(); ++i)
            if (body.Points[i].IsJoint && body.Points[i].Name == name) return int32_t(i);
        line.Fail("there is no joint \"" + std::string(name) + "\" before this line");
    }
    static int32_t JointOf(const Body& body, const ShapeLine& line, int32_t otherwise) {
        return line.Has("on") ? Find(body, line, line.WordAfter("on")) : otherwise;
    }
    static int32_t AddPoint(Body& body, const ShapeLine& line, int32_t parent) {
        body.Points.push_back({line.Word(1), line.Triple("at", 0), parent, /*IsJoint=*/true});
        return int32_t(body.Points.size()) - 1;
    }

    template <class Map> const typename Map::mapped_type* Lookup(Map ShapeBook::*table, std::string_view name) const {
        for (const ShapeBook* book : _books)
            if (const auto found = (book->*table).find(name); found != (book->*table).end()) return &found->second;
        return nullptr;
    }

    // Gives the place of the first word that is no colour.
    size_t Repaint(const ShapeLine& line, size_t first, Setting& setting) const {
        // The first round always runs, so that "paint" without colours fails. In "use Hut paint
        // Red Lamp at 9 0 0" it starts at word 3 and gives 5, the place of "at".
        size_t i = first;
        for (; i == first || (i < line.WordCount() && Lookup(&ShapeBook::Paints, line.Word(i))); i += 2) {
            if (!Lookup(&ShapeBook::Paints, line.Word(i)) || !Lookup(&ShapeBook::Paints, line.Word(i + 1)))
                line.Fail("paint takes two colours: the old and the new");
            setting.Repaints.emplace_back(line.Word(i), line.Word(i + 1));
        }
        return i;
    }

    // The newest repaint comes first, since it was written nearest to the shape. With Red to Lamp
    // outside and Green to Red inside, a Green shape becomes Red and then Lamp. One pass over the
    // list cannot go round in circles.
    const ShapePaint* PaintOf(std::string_view name, const Setting& setting) const {
        for (auto repaint = setting.Repaints.rbegin(); repaint != setting.Repaints.rend(); ++repaint)
            if (repaint->first == name) name = repaint->second;
        return Lookup(&ShapeBook::Paints, name);
    }

    // Checks the words from `first` on, and gives the colours among them.
    std::vector<ShapePaint> ReadWords(const ShapeLine& line, size_t first, Setting& setting) const {
        std::vector<ShapePaint> paints;
        // Repaints are added to the caller's setting as they are met, so a colour that stands
        // before "paint" on the same line is still read without them. Repaint gives the next word
        // to read, hence the step back before the loop goes on.
        for (size_t i = first; i < line.WordCount(); ++i) {
            const std::string& word = line.Word(i);
            if (word == "on")
                ++i;
            else if (word == "paint")
                i = Repaint(line, i + 1, setting) - 1;
            else if (IsOption(word))
                continue;
            else if (const ShapePaint* paint = PaintOf(word, setting))
                paints.push_back(*paint);
            else
                line.Fail("\"" + word + "\" is unknown");
        }
        return paints;
    }

    // Makes one copy at the origin; "at", "turn", "scale" and "on" are left to AddCopies. The
    // words of "use" and "mark" are checked from the third on, because the second is a name.
    Body MakeOne(const ShapeLine& line, Setting setting) {
        const bool isNamed = line.Word(0) == "use" || line.Word(0) == "mark";
        std::vector<ShapePaint> paints = ReadWords(line, isNamed ? 2 : 1, setting);
        setting.IsTelling |= line.Has("telling");
        // A mark is a body without triangles and with a single point, so that Append places it and
        // hangs it on a joint like anything else.
        if (line.Word(0) == "mark") return {{}, {{line.Word(1)}}};
        if (line.Word(0) == "use") {
            const std::vector<ShapeLine>* part = Lookup(&ShapeBook::Parts, line.Word(1));
            if (!part) line.Fail("there is no part \"" + line.Word(1) + "\"");
            // Depth travels with the setting and so counts nesting, not uses: a part may stand
            // side by side many times, but the 17th use inside another fails.
            if (++setting.Depth > MostDepth) line.Fail("the part uses itself");
            setting.Level = line.Number("level", 0, setting.Level);
            return MakePart(*part, std::move(setting));
        }
        // Solids read the first paint without asking, so there has to be one.
        if (paints.empty()) paints.emplace_back();
        Body body{Solids::Make(line, paints, setting.Seed, _model.IsPlain)};
        // The address of the line is the key, so all copies of a line are one piece, even across
        // several uses of its part, and KeepLargest keeps or drops them together. The lines must
        // not move during the build.
        const int32_t piece = _pieces.try_emplace(&line, int32_t(_pieces.size())).first->second;
        for (ShapeCorner& corner : body.Corners) {
            corner.Piece = piece;
            corner.IsTelling = setting.IsTelling;
        }
        return body;
    }

    void AddCopies(Body& into, const ShapeLine& line, Setting setting, int32_t joint) {
        // The line's own placement works first and the copying after it: a point at (0, 0.25, 0)
        // with "scale 2 at 1 0 0" comes to (1, 0.5, 0), and its mirrored twin to (-1, 0.5, 0).
        const Matrix4 own = Placement(line.Triple("at", 0), FromEuler(line.Triple("turn", 0)), line.Triple("scale", 1));
        setting.Seed += int32_t(line.Number("seed", 0, 0)) * 31;
        if (!line.Has("scatter")) {
            // Ordered copies are alike, so the body is made once and placed often.
            const Body one = MakeOne(line, setting);
            for (const Matrix4& place : OrderedPlaces(line)) Append(into, one, place * own, joint, line);
            return;
        }
        const std::vector<Matrix4> places = ScatteredPlaces(line, setting.Seed);
        // Scattered copies are made one by one with a seed of their own, so that they differ.
        // Seeds 1 and 2 start at 53 and 106 and share no value for up to 53 copies.
        setting.Seed *= 53;
        for (const Matrix4& place : places) {
            Append(into, MakeOne(line, setting), place * own, joint, line);
            ++setting.Seed;
        }
    }

    // What hung on nothing hangs on `joint` afterwards.
    void Append(Body& into, const Body& body, const Matrix4& place, int32_t joint, const ShapeLine& line) {
        // Paid for before anything is copied, so that a model that is too large fails before it
        // grows further.
        Spend(body.Corners.size() + 10, line);
        if (into.Points.size() + body.Points.size() > MostPoints) line.Fail("there are too many joints and marks");
        // Must be set up before points are added, as it remembers how many there were: with 3
        // points in place, index 1 of the new body becomes 4. Parents thus stay before their
        // children.
        const auto moved = [joint, first = int32_t(into.Points.size())](int32_t own) {
            return own < 0 ? joint : own + first;
        };
        for (const ShapePoint& point : body.Points)
            into.Points.push_back({point.Name, TransformPoint(place, point.Place), moved(point.Parent), point.IsJoint});
        into.Corners.insert(into.Corners.end(), body.Corners.begin(), body.Corners.end());
        // Taken after the insertion, which may move the whole list in memory.
        const std::span<ShapeCorner> added = std::span(into.Corners).last(body.Corners.size());
        Solids::Place(added, place);
        for (ShapeCorner& corner : added) corner.Joint = moved(corner.Joint);
    }

    std::span<const ShapeBook* const> _books;
    ShapeModel& _model;
    size_t _work = 0;
    std::map<const ShapeLine*, int32_t> _pieces;
    bool _isOcclusionSet = false;
};

// Asks about the first corner of each triangle and closes the gaps in place. This works because
// `kept` never runs ahead of `i`; the number of corners must be a multiple of three.
template <class Test> void EraseTriangles(std::vector<ShapeCorner>& corners, Test goes) {
    size_t kept = 0;
    for (size_t i = 0; i < corners.size(); i += 3) {
        if (goes(corners[i])) continue;
        for (size_t k = 0; k < 3; ++k) corners[kept++] = corners[i + k];
    }
    corners.resize(kept);
}

// Keeps the shapes that show the most for their triangles. Lamps, and what tells a model from others, count for more
// than their size.
void KeepLargest(std::vector<ShapeCorner>& corners, float triangles) {
    struct Piece {
        int32_t Id = 0;
        float Area = 0, Triangles = 0;
        // Four times the triangles must bring twice the area to be worth as much. Area holds
        // double the true value, which does not change the order.
        float Worth() const { return Area / std::sqrt(Triangles); }
    };
    std::map<int32_t, Piece> byId;
    for (size_t i = 0; i < corners.size(); i += 3) {
        const ShapeCorner& a = corners[i];
        Piece& piece = byId[a.Piece];
        piece.Id = a.Piece;
        piece.Area += Length(Cross(corners[i + 1].Place - a.Place, corners[i + 2].Place - a.Place)) *
                      (a.Paint.Glows || a.Paint.IsOfTeam ? 2.0f : 1.0f) * (a.IsTelling ? 5.0f : 1.0f);
        ++piece.Triangles;
    }
    std::vector<Piece> pieces;
    for (const auto& [id, piece] : byId) pieces.push_back(piece);
    std::ranges::stable_sort(pieces, std::greater(), &Piece::Worth);
    std::set<int32_t> kept;
    for (const Piece& piece : pieces) {
        // The best piece stays even if it is over the budget, so that a model is not left empty.
        // Later ones that do not fit are passed over, and smaller ones after them still get their
        // chance.
        if (piece.Triangles > triangles && !kept.empty()) continue;
        triangles -= piece.Triangles;
        kept.insert(piece.Id);
    }
    EraseTriangles(corners, [&](const ShapeCorner& corner) { return !kept.contains(corner.Piece); });
}

} // namespace

ShapeModel ShapeModel::Make(std::span<const ShapeLine> lines, std::span<const ShapeBook* const> books) {
    ShapeModel model;
    // Looked for before the build, because solids are made differently for a plain model. Only the
    // lines of the model itself count, not those of its parts.
    const auto plain = std::ranges::find_if(lines, [](const ShapeLine& line) { return line.Word(0) == "plain"; });
    model.IsPlain = plain != lines.end();
    Body body = Modeller(books, model).MakePart(lines, {});
    model.Corners = std::move(body.Corners);
    model.Points = std::move(body.Points);
    std::map<std::string, int32_t> seen;
    for (ShapePoint& point : model.Points)
        if (const int32_t count = ++seen[point.Name]; count > 1) point.Name += std::to_string(count);
    // Nobody looks from below.
    if (model.HasGround)
        EraseTriangles(model.Corners, [&](const ShapeCorner& corner) {
            // What hangs on a joint may turn into view, and what lies higher may be seen from
            // below, so a full model keeps both. This goes before KeepLargest, so that undersides
            // use up none of its budget.
            return model.IsPlain ? corner.Normal.y < -0.9f
                                 : corner.Normal.y < -0.9f && corner.Joint < 0 && corner.Place.y < 0.3f;
        });
    if (model.IsPlain) KeepLargest(model.Corners, plain->Numbers(1)[0]);
    return model;
}

Bounds ShapeModel::Box() const {
    BoxBuilder box;
    for (const ShapeCorner& corner : Corners) box.Add(corner.Place);
    return box.Result();
}

} // namespace orvanta
