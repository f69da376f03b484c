#pragma once

#include "engine/draw/Material.h"

namespace orvanta {

class Renderer;
class SceneObject;

class UnitRimColorController { // gives a model a coloured rim until it is released
public:
    UnitRimColorController(int32_t rimCode, SceneObject& model); // 1 is orange, 2 white; others do nothing

    void Release();
    void Dispose() { Release(); }

private:
    Handle<SceneObject> m_gameObjWPtr;
    std::vector<Handle<Renderer>> m_skinRenderList;
    Ref<PropertyBlock> m_MPB;
};

} // namespace orvanta
