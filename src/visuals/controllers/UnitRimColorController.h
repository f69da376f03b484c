#pragma once

#include "engine/draw/Material.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Renderer;
class SceneObject;

// Gives a model a coloured rim until it is released.
class UnitRimColorController {
public:
    // The code 1 is orange, and 2 is white. Others do nothing.
    UnitRimColorController(int32_t rimCode, SceneObject& model);

    void Release();
    void Dispose() { Release(); }

private:
    Handle<SceneObject> m_gameObjWPtr;
    std::vector<Handle<Renderer>> m_skinRenderList;
    Ref<PropertyBlock> m_MPB;
};

class UnitRimHolder : public Component { // Its model has a rim by code while it is shown.
public:
    ~UnitRimHolder() override;
    void OnEnable() override { _rim.emplace(RimCode, GetSceneObject()); }
    void OnDisable() override;

    int32_t RimCode = 0;

private:
    std::optional<UnitRimColorController> _rim;

    BOOST_DESCRIBE_CLASS(UnitRimHolder, (Component), (RimCode), (), ())
};

} // namespace orvanta
