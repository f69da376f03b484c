#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"
#include "render/pools/ObjectPrefabType.h"

namespace orvanta {

// Gives its object back to the pool when its time is up. A map that ends gives back all of them.
class AutoDisableObject : public Component {
public:
    ~AutoDisableObject() override;
    void OnRemoved() override;

    // The answer is a handle for DisableByHashCode. The second form destroys the object.
    static int32_t LinkAndSetup(SceneObject& object, std::string prefabName, ObjectPrefabType type, float timeLength,
                                bool forceDelete, bool useUnscaledTime);
    static int32_t LinkAndSetup(SceneObject& object, float timeLength, bool useUnscaledTime);
    static void DisableAll();
    static void DisableByHashCode(int32_t hashCode);

    int32_t Setup(std::string prefabName, ObjectPrefabType type, bool forceDelete, float timeLength,
                  bool useUnscaledTime);
    void ResetTimer() { _currentWaitTimelenght = 0; }
    bool IsTimerActive() const { return _wait.IsRunning(); }
    void ClearSelf(bool destroy = false);

private:
    Task<> WaitAndReturnToPool(float timeLength, bool useUnscaledTime);
    void ReturnToPool(bool destroy);

    std::string _prefabName;
    ObjectPrefabType _type = ObjectPrefabType::Unknown;
    bool _forceDelete = false, _returningToPool = false;
    float _currentWaitTimelenght = 0;
    RunSlot _wait;

    BOOST_DESCRIBE_CLASS(AutoDisableObject, (Component), (), (), ())
};

} // namespace orvanta
