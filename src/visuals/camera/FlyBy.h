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
    Task<> PlayAsync(CancellationToken token); // to its end; then it is destroyed
    void Play();
    void Stop(); // skips to the end
    void Clear();
    bool Playing() const { return _scene && CutsceneIsPlaying(); }
    bool CutsceneIsPlaying() const;

    // Zooms, in whole percents; an end of 0 is the configuration's, but for the second
    Task<> CameraZoomIn(Vector3 from, int32_t endPercent = 0, bool useStartPoint = false, int32_t startPoint = 0,
                        bool resetToDefault = true);
    Task<> CameraZoomInAsync(Vector3 from, int32_t endPercent, CancellationToken token);
    void CameraZoomInInstantly(const Vector3& from, int32_t endPercent = 0);
    void ResetToDefaultCameraControls();
    void KillMove() {} // touches call it; a zoom is too short to be worth stopping

    // The path: position, rotation, percent and angle over milliseconds
    std::vector<AnimationCurve> Curves;
    int64_t time = 0; // its length
    float step = 0;   // where SnapWaypoint inserts next
    Waypoint GetWaypoint(int64_t at) const;
    Routine Fly();
    void InsertWaypoint(float at, const Waypoint& waypoint);
    void SnapWaypoint(const Waypoint& waypoint);
    void DeleteKey(float at);
    void Reinit(float length);
    float StartTime() const;
    float EndTime() const;
    void ToTime(float at, bool isMilliseconds);
    std::string SnapAnimationCurves() const; // as the text "Waypoints" has them

private:
    void CreateCameraAnimationCurves();
    void Init(const std::string& sceneName);
    bool StartScene(); // false: there is nothing to wait for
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
