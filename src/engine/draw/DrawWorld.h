// Everything that is switched on and can be drawn, or helps to draw: the components enter and leave by themselves.
#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Lighting.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/Renderer.h"

namespace orvanta {

// Members in order of entering. One may leave while the list is walked: its place stays empty until `Tidy`.
template <class T> class EnabledList {
public:
    void Add(T& member) { _members.push_back(&member); }
    void Remove(T& member) {
        const auto place = std::ranges::find(_members, &member);
        if (place != _members.end()) *place = nullptr;
    }
    void Tidy() { std::erase(_members, nullptr); }
    // Also calls it for those that enter meanwhile.
    void ForEach(auto call) const {
        for (size_t i = 0; i < _members.size(); ++i)
            if (T* member = _members[i]) call(*member);
    }

private:
    std::vector<T*> _members;
};

class DrawWorld {
public:
    static DrawWorld& Get();

    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);
    std::span<Renderer* const> Renderers() const { return _renderers; } // with gaps
    void MarkSeen(Renderer& renderer) { renderer._seenInFrame = _frame; }
    void FinishFrame(); // tells the renderers that came into view or left it

    TargetPicture& ScreenPicture() { return *_screen; }
    TargetPicture& ReadyScreen();                   // in the window's present size
    Color ProbeColorAt(const Vector3& place) const; // a: 0 without probes

    EnabledList<Camera> Cameras;
    EnabledList<Light> Lights;
    EnabledList<TrailRenderer> Trails;
    EnabledList<ParticleSystem> Particles;
    EnabledList<DrawSource> Sources;
    std::vector<LightProbe> Probes; // in the world

private:
    DrawWorld();

    std::vector<Renderer*> _renderers;
    std::vector<Handle<Renderer>> _left, _changed; // switched off while they were seen; to be told
    Ref<TargetPicture> _screen;
    int32_t _frame = 0;
};

} // namespace orvanta
