/*
 * Turns the living particles of a system into one mesh in world space. Collect builds it anew for
 * the camera it is given and hands it to CollectMesh; BakeMesh takes the same path into a mesh of
 * the caller and then moves the positions into the renderer's own space. For each particle, Build
 * works out a look (place, size, tint and sheet tile) and adds a quad, a stretched quad or a copy
 * of a mesh. The vertex lists are shared by all builds, so two builds must not run at the same
 * time. WorldBounds has to allow for the same sizes that the building steps use.
 */
#include "engine/draw/Camera.h"
#include "engine/draw/DrawSystem.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/PlainLook.h"
#include "engine/draw/particles/ParticleSimulation.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

namespace {

// The triangles of all particles; its lists keep their room from one system to the next.
class ParticleMesh {
public:
    // Takes the camera's pose and the system's matrix once, since they hold for every particle of
    // the build. The system is kept by reference and must outlive this object.
    ParticleMesh(const ParticleSimulation& system, const Camera& camera)
        : _system(system)
        , _toWorld(system.ToWorld())
        , _scale(system.WorldScale())
        , _eye(camera.GetTransform().Rotation())
        , _eyePlace(camera.GetTransform().Position()) {}

    struct Look { // of one particle at this moment
        Vector3 Place, Size;
        Color32 Tint;
        Rect Tile; // of the texture sheet
    };

    void Build(Mesh& into, const ParticleRenderer& renderer);

private:
    Look LookOf(const Particle& particle) const;
    Rect TileOf(const Particle& particle, float lived) const;
    static Quaternion SpinOf(const Particle& particle);
    void AddQuad(const Look& look, const Vector3& right, const Vector3& up);
    void AddStretched(const Particle& particle, const Look& look, const ParticleRenderer& renderer);
    void AddMesh(const Particle& particle, const Look& look, const Mesh& mesh);

    const ParticleSimulation& _system;
    Matrix4 _toWorld;
    float _scale;
    Quaternion _eye;
    Vector3 _eyePlace;

    // Static, so each system fills the same lists; Build must empty them before it adds anything.
    static inline std::vector<Vector3> _positions, _normals;
    static inline std::vector<Color32> _colors;
    static inline std::vector<Vector2> _uv, _tileUv;
    static inline std::vector<int32_t> _triangles;
};

Color32 Tinted(const Color& color, const Color32& by) {
    constexpr float Unit = 1 / 255.0f;
    return ToColor32({color.r * by.r * Unit, color.g * by.g * Unit, color.b * by.b * Unit, color.a * by.a * Unit});
}

// Pictures run from the top left, row by row.
Rect ParticleMesh::TileOf(const Particle& particle, float lived) const {
    const ParticleSystem::SheetSettings& sheet = _system.Sheet;
    if (!sheet.Enabled) return {0, 0, 1, 1};
    // At least one column and one row, as the counts are divisors below.
    const int32_t columns = std::max(sheet.TilesX, 1), rows = std::max(sheet.TilesY, 1);
    const int32_t count = sheet.SingleRow ? columns : columns * rows;
    // At the very end of life lived is 1, which would lead one past the last tile, hence the cap
    // at count - 1. Without a run over the lifetime, the seed picks one tile that the particle
    // keeps.
    int32_t tile = sheet.RunsOverLifetime ? std::min(Maths::FloorToInt(lived * static_cast<float>(count)), count - 1)
                                          : static_cast<int32_t>(particle.RandomSeed % static_cast<uint32_t>(count));
    if (sheet.SingleRow) tile += std::clamp(sheet.Row, 0, rows - 1) * columns;
    const float width = 1.0f / static_cast<float>(columns), height = 1.0f / static_cast<float>(rows);
    // Texture coordinates count from the bottom while tiles count from the top, so the row is
    // flipped. On a sheet of 4 by 4, lived 0.5 gives tile 8, which is column 0 of row 2, at x 0
    // and y 1 - 3 * 0.25 = 0.25.
    return {static_cast<float>(tile % columns) * width, 1 - static_cast<float>(tile / columns + 1) * height, width,
            height};
}

ParticleMesh::Look ParticleMesh::LookOf(const Particle& particle) const {
    const float lived =
        particle.StartLifetime > 0 ? Maths::Clamp01(1 - particle.RemainingLifetime / particle.StartLifetime) : 0;
    // Started afresh from the particle's seed at each build, so the share is the same every time.
    // With a running generator, size and colour would flicker from picture to picture.
    ParticleRandom random(particle.RandomSeed);
    const float share = random.Unit();
    const ParticleSystem::LifetimeSettings& over = _system.OverLifetime;
    Look look{TransformPoint(_toWorld, particle.Position), particle.StartSize3D * _scale, particle.StartColor,
              TileOf(particle, lived)};
    if (over.SizeEnabled) look.Size *= over.SizeOverLifetime.Evaluate(lived, share);
    if (over.ColorEnabled) {
        const Color tint = over.ColorOverLifetime.Evaluate(lived, share);
        look.Tint = Tinted(tint, particle.StartColor);
    }
    return look;
}

// A turn about z alone goes round the particle's own axis; as soon as x or y is set, the three
// angles are taken together and the axis is ignored.
Quaternion ParticleMesh::SpinOf(const Particle& particle) {
    const Vector3& turn = particle.Rotation3D;
    return turn.x == 0 && turn.y == 0 ? AngleAxis(turn.z, particle.AxisOfRotation) : FromEuler(turn);
}

// The two vectors span the full width and height of the quad, so the size must already be in them;
// look.Size is not read here.
void ParticleMesh::AddQuad(const Look& look, const Vector3& right, const Vector3& up) {
    const int32_t first = static_cast<int32_t>(_positions.size());
    // With right along x and up along y this points to -z, back towards a viewer who looks along
    // z.
    const Vector3 normal = Normalized(Cross(up, right));
    const Rect& tile = look.Tile;
    // The corners are left bottom, left top, right top and right bottom.
    for (int corner = 0; corner < 4; ++corner) {
        const float x = corner >= 2 ? 0.5f : -0.5f, y = corner == 1 || corner == 2 ? 0.5f : -0.5f;
        _positions.push_back(look.Place + right * x + up * y);
        _normals.push_back(normal);
        _colors.push_back(look.Tint);
        // The second set of coordinates runs from 0 to 1 over the whole quad, while the first
        // covers just the tile of the sheet.
        _tileUv.push_back({x + 0.5f, y + 0.5f});
        _uv.push_back({tile.x + (x + 0.5f) * tile.width, tile.y + (y + 0.5f) * tile.height});
    }
    // Both triangles run round in the same direction and share the diagonal from corner 0 to
    // corner 2. The indices start at first because the lists already hold the vertices of earlier
    // particles.
    for (int corner : {0, 1, 2, 2, 3, 0}) _triangles.push_back(first + corner);
}

// Lies along its flight, its width facing the eye.
void ParticleMesh::AddStretched(const Particle& particle, const Look& look, const ParticleRenderer& renderer) {
    const Vector3 velocity = TransformDirection(_toWorld, particle.Velocity);
    const float speed = Length(velocity);
    // A particle that hardly moves has no direction to divide out, so the camera's upward
    // direction stands in.
    const Vector3 way = speed > 1e-6f ? velocity / speed : _eye * Vector3{0, 1, 0};
    // Perpendicular to both the line of sight and the flight. It shrinks to nothing when the
    // particle flies straight along the line of sight, and the camera's x axis replaces it then.
    const Vector3 across = Cross(look.Place - _eyePlace, way);
    const float length = Length(across);
    const Vector3 side = length > 1e-9f ? across / length : _eye * Vector3{1, 0, 0};
    // The length grows with speed: height 0.5 with length scale 2, plus speed 10 with speed scale
    // 0.1, gives 1 + 1 = 2.
    AddQuad(look, side * -look.Size.x, way * (look.Size.y * renderer.LengthScale() + speed * renderer.SpeedScale()));
}

void ParticleMesh::AddMesh(const Particle& particle, const Look& look, const Mesh& mesh) {
    if (!mesh.IsReadable()) return;
    const int32_t first = static_cast<int32_t>(_positions.size());
    // In local space the particles turn with the emitter. The rotation is rebuilt from the forward
    // and up columns of the matrix, which leaves the scale out; that is already part of look.Size.
    const Quaternion own = _system.Main.Space == SimulationSpace::Local
                               ? LookRotation(Matrices::Column(_toWorld, 2), Matrices::Column(_toWorld, 1))
                               : Quaternion();
    const Quaternion turn = own * SpinOf(particle);
    const auto positions = mesh.Positions();
    const auto normals = mesh.Normals();
    const auto colors = mesh.Colors();
    const auto uv = mesh.Uv(0), ownUv = mesh.Uv(1);
    for (size_t i = 0; i < positions.size(); ++i) {
        // Scaled along the mesh's own axes first, then turned, then moved; in another order the
        // size would act along the wrong axes.
        _positions.push_back(look.Place + turn * Scaled(positions[i], look.Size));
        _normals.push_back(normals.empty() ? Vector3{0, 1, 0} : turn * normals[i]);
        _colors.push_back(colors.empty() ? look.Tint : Tinted(colors[i], look.Tint));
        const Vector2 place = uv.empty() ? Vector2() : Vector2{uv[i].x, uv[i].y};
        // A mesh without a second set of coordinates repeats its first one, so that each vertex
        // still adds one entry to every list.
        _tileUv.push_back(ownUv.empty() ? place : Vector2{ownUv[i].x, ownUv[i].y});
        _uv.push_back({look.Tile.x + place.x * look.Tile.width, look.Tile.y + place.y * look.Tile.height});
    }
    // The parts of the mesh are joined into one triangle list, with indices shifted past the
    // vertices already there.
    for (int32_t part = 0; part < mesh.SubMeshCount(); ++part)
        for (int32_t index : mesh.Triangles(part)) _triangles.push_back(first + index);
}

void ParticleMesh::Build(Mesh& into, const ParticleRenderer& renderer) {
    for (auto* list : {&_positions, &_normals}) list->clear();
    for (auto* list : {&_uv, &_tileUv}) list->clear();
    _colors.clear();
    _triangles.clear();
    const auto meshes = renderer.Meshes();
    for (const Particle& particle : _system.Particles) {
        // A particle emitted with no lifetime stays in the list until the next ageing step, so it
        // has to be passed over here.
        if (particle.RemainingLifetime <= 0) continue;
        const Look look = LookOf(particle);
        const Quaternion spin = SpinOf(particle);
        switch (renderer.GetStyle()) {
        case ParticleRenderer::Style::Stretched:
            AddStretched(particle, look, renderer);
            break;
        // Seen from above, x leads to the right and z up the picture.
        case ParticleRenderer::Style::Flat:
            AddQuad(look, FromEuler({90, 0, 0}) * (spin * Vector3{look.Size.x, 0, 0}),
                    FromEuler({90, 0, 0}) * (spin * Vector3{0, look.Size.y, 0}));
            break;
        case ParticleRenderer::Style::Mesh:
            // An index outside the list or an empty slot draws nothing for this particle.
            if (particle.MeshIndex >= 0 && particle.MeshIndex < static_cast<int32_t>(meshes.size()) &&
                meshes[particle.MeshIndex])
                AddMesh(particle, look, *meshes[particle.MeshIndex]);
            break;
        default:
            // Takes the camera's rotation and not its position, so all these quads lie parallel to
            // the picture plane.
            AddQuad(look, _eye * (spin * Vector3{look.Size.x, 0, 0}), _eye * (spin * Vector3{0, look.Size.y, 0}));
        }
    }
    into.SetPositions(_positions);
    into.SetNormals(_normals);
    into.SetColors(_colors);
    into.SetUv(0, _uv);
    into.SetUv(1, _tileUv);
    into.SetTriangles(_triangles);
}

} // namespace

// The mesh is refilled at each Collect, hence the mark as dynamic.
ParticleRenderer::ParticleRenderer() : _quads(New<orvanta::Mesh>()) {
    _quads->MarkDynamic();
    SetCastsShadows(ShadowCasting::Off);
}

ParticleRenderer::~ParticleRenderer() = default;

Material* ParticleRenderer::MissingMaterial() const {
    return PlainLook::Transparent();
}

// Boxes the particle positions and widens the box by one margin, taken from the largest particle,
// instead of measuring each quad. Without particles the base class answers.
Bounds ParticleRenderer::WorldBounds() const {
    const ParticleSystem* system = GetComponent<ParticleSystem>();
    if (!system || system->State().Particles.empty()) return Renderer::WorldBounds();
    const ParticleSimulation& state = system->State();
    BoxBuilder box;
    float size = 0;
    for (const Particle& particle : state.Particles) {
        box.Add(particle.Position);
        const Vector3& own = particle.StartSize3D;
        size = std::max({size, std::abs(own.x), std::abs(own.y), std::abs(own.z)});
        if (_style == Style::Stretched)
            size = std::max(size, std::abs(own.y) * _lengthScale + Length(particle.Velocity) * _speedScale);
    }
    if (_style == Style::Mesh) {
        // The farthest that a mesh can reach from its own origin, however it is turned. It is
        // doubled because size stands for a full width, of which the margin below takes about half
        // a diagonal.
        float reach = 0;
        for (const auto& mesh : _meshes)
            if (mesh) reach = std::max(reach, Length(mesh->LocalBounds().center) + Length(mesh->LocalBounds().extents));
        size *= reach * 2;
    }
    Bounds bounds = Matrices::Box(state.ToWorld(), box.Result());
    // A square's corner lies that far from its middle.
    const float half = size * state.WorldScale() * 0.7072f;
    // Added after the box is in world space, as half is a world length. With size 2 and scale 1
    // each side moves out by about 1.41, which covers a quad at any spin.
    bounds.extents += {half, half, half};
    return bounds;
}

void ParticleRenderer::Collect(const Camera& camera, DrawList& into) {
    const ParticleSystem* system = GetComponent<ParticleSystem>();
    if (!system || system->State().Particles.empty()) return;
    ParticleMesh(system->State(), camera).Build(*_quads, *this);
    CollectMesh(camera, *_quads, {}, into);
}

void ParticleRenderer::BakeMesh(orvanta::Mesh& into, const Camera& seenFrom) const {
    // Emptied before the system is looked up, so a renderer without one yields an empty mesh and
    // not old content.
    into.Clear();
    const ParticleSystem* system = GetComponent<ParticleSystem>();
    if (!system) return;
    ParticleMesh(system->State(), seenFrom).Build(into, *this);
    const Matrix4 toOwn = Inverse(GetTransform().WorldMatrix());
    // Copied out because the moved positions are written back into the same mesh.
    std::vector<Vector3> positions(into.Positions().begin(), into.Positions().end());
    for (Vector3& position : positions) position = TransformPoint(toOwn, position);
    into.SetPositions(positions);
}

BOOST_DESCRIBE_STRUCT(ParticleRenderer, (Renderer),
                      (GetStyle, SetStyle, Meshes, SetMeshes, LengthScale, SetLengthScale, SpeedScale, SetSpeedScale))
static const Registered<ParticleRenderer> registered;

} // namespace orvanta
