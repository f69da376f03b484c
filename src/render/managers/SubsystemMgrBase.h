#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

// A manager that serves every map for the whole run, one object for each class: made at its first use, created once the
// start-up has begun to initialise it. `class ShadowMgr : public SubsystemMgrBase<ShadowMgr>`
template <class T> class SubsystemMgrBase {
public:
    virtual ~SubsystemMgrBase() = default;
    static inline bool Initialized = false; // OnMgrCreated ran

    static T& instance() {
        if (Initialized) return *_instance;
        if (!_instance) _instance = new T;
        if (_canBeInited) {
            static_cast<SubsystemMgrBase*>(_instance)->OnMgrCreated();
            Initialized = true;
        }
        return *_instance;
    }
    static Task<> Init() { // each call waits for the second step again
        _canBeInited = true;
        return static_cast<SubsystemMgrBase&>(instance()).OnAfterInitAsync();
    }

protected:
    virtual Task<> OnAfterInitAsync() { co_return; }
    virtual void OnMgrCreated() {}

private:
    static inline T* _instance = nullptr; // lives until the process ends
    static inline bool _canBeInited = false;
};

} // namespace orvanta
