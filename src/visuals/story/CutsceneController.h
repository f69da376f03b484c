#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"
#include "visuals/story/IMovieController.h"

namespace orvanta {

class Cutscene;
class Placeholder;
class TrackGroup;

// On the root of a cutscene's template. It puts actors in place of the placeholders, hands them to the timeline as its
// links say, and makes all run on while the game stands still. What it borrowed from the map it puts back at its end.
class CutsceneController : public Component, public IMovieController {
public:
    ~CutsceneController() override;
    void OnStart() override { Initialize().Forget(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override;
    bool Initialized() const override { return initialized; }

    bool playOnStart = true, disableTrailRenderers = false;

    // JSON, by the name of a group: a link, a list of links, or for shots such a list for each track.
    void SetLinks(std::string links) { _links = std::move(links); }
    Transform* FindActor(const std::string& link); // a path below the root, or the name of any active object
    static SceneObject* FindCamera(SceneObject& root, std::string_view cameraName);

private:
    struct SavedPose {
        Handle<Transform> Borrowed;
        Vector3 position, localScale;
        Quaternion rotation;
    };

    Task<> Initialize();
    Task<> NextStep(); // in a later frame in which its object is active
    Value ReadLinks() const;
    Task<> PlaceActors();
    void PlaceActor(Placeholder& placeholder);
    void Bind(TrackGroup& group, const Value& links);
    void BindShots(TrackGroup& group, const Dictionary& tracks);
    void RunInRealTime();
    void DisableRedundantScripts();

    std::string _links;
    bool initialized = false;
    std::vector<SavedPose> transformCache;
    Handle<Cutscene> _cutscene;

    BOOST_DESCRIBE_CLASS(CutsceneController, (Component), (playOnStart, disableTrailRenderers), (), (_links))
};

// Binds groups to objects by name, as the text "Cutscenes/<name>_binding" says.
class DirectorBinder : public Component {
public:
    ~DirectorBinder() override;
    void OnCreate() override;
    void OnStart() override;

    bool playOnStart = false;

    BOOST_DESCRIBE_CLASS(DirectorBinder, (Component), (playOnStart), (), ())
};

} // namespace orvanta
