#pragma once

#include "engine/base/Describe.h"
#include "engine/base/tasks/Routine.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Cutscene;
class GameCamera;
class IMovieController;
struct Waypoint;

// Plays cutscenes, zooms into a map that opens, and keeps the recorded path on whose start the camera begins.
class FlyBy : public Component {
public:
    static constexpr int32_t NUMBER_OF_CURVES = 9;

    ~FlyBy() override;
    void Construct(GameCamera& gameCamera);

    // Cutscenes: the templates "Cutscenes/<name>"
    static inline Event<> IntroCompleted, IntroSkipped;
    Task<> LoadCutscene(std::string sceneName, CancellationToken token);
    bool Initialized() const;
    // It plays the scene to its end, and then that is destroyed.
    Task<> PlayAsync(CancellationToken token);
    void Play();
    // It skips to the end.
    void Stop();
    void Clear();
    bool Playing() const { return _scene && CutsceneIsPlaying(); }
    bool CutsceneIsPlaying() const;

    // Zooms, in whole percents; an end of 0 is the configuration's, but for the second
    Task<> CameraZoomIn(Vector3 from, int32_t endPercent = 0, bool useStartPoint = false, int32_t startPoint = 0,
                        bool resetToDefault = true);
    Task<> CameraZoomInAsync(Vector3 from, int32_t endPercent, CancellationToken token);
    void CameraZoomInInstantly(const Vector3& from, int32_t endPercent = 0);
    void ResetToDefaultCameraControls();
    // Touches call it, but a zoom is too short to be worth stopping.
    void KillMove() {}

    // The path: position, rotation, percent and angle over milliseconds
    std::vector<AnimationCurve> Curves;
    int64_t time = 0;
    // Here SnapWaypoint inserts next.
    float step = 0;
    Waypoint GetWaypoint(int64_t at) const;
    Routine Fly();
    void InsertWaypoint(float at, const Waypoint& waypoint);
    void SnapWaypoint(const Waypoint& waypoint);
    void DeleteKey(float at);
    void Reinit(float length);
    float StartTime() const;
    float EndTime() const;
    void ToTime(float at, bool isMilliseconds);
    // Gives the curves as the text "Waypoints" has them.
    std::string SnapAnimationCurves() const;

private:
    void CreateCameraAnimationCurves();
    void Init(const std::string& sceneName);
    // Gives false when there is nothing to wait for.
    bool StartScene();
    void OnCutsceneFinished() { _playFinished = true; }
    Task<> MoveRoutine(int32_t endPercent, float duration, int32_t startPercent, CancellationToken token);

    Handle<GameCamera> _gameCamera;
    Handle<SceneObject> _scene;
    Handle<Cutscene> _flyByScene;
    Handle<IMovieController> _controller;
    bool _skipScene = false, _playFinished = false;
    RunSlot _zoom;

    BOOST_DESCRIBE_CLASS(FlyBy, (Component), (), (), ())
};

} // namespace orvanta
