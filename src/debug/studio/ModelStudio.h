// Takes pictures of kinds and of parts of shapes, without the game around them. scripts/models makes sheets and icons
// of them; content/models/README.md tells how.
#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Camera;
class KindLibrary;
struct Kind;

class ModelStudio final : public Component {
public:
    ~ModelStudio() override;
    void OnStart() override;

    // What to take ("looks", "plain", "sides", "clips", "icons", "pages" or "text"), then the titles, ids or files of
    // kinds and the names of parts; none: all kinds.
    inline static std::string Order;
    inline static std::string Folder; // gets numbered TGA files, and their list on the standard output

    Handle<Camera> Lens;
    Handle<SceneObject> Ground;

private:
    struct Angle {
        float Pitch = 0, Yaw = 0;
    };
    void Take(KindLibrary& library, const Kind& kind);
    void TakeLook(SceneObject& model, const Kind& kind, int32_t look);
    void TakeClips(SceneObject& model, const Kind& kind);
    void Shoot(const Kind& kind, const std::string& caption, const Bounds& box, Angle angle);
    void TakePage(const Kind& kind);
    void Save(const Kind& kind, const std::string& caption);

    std::string _what;
    int32_t _taken = 0;
    BOOST_DESCRIBE_CLASS(ModelStudio, (Component), (Lens, Ground), (), ())
};

} // namespace orvanta
