#include "engine/base/Container.h"

#include "engine/base/ClassInfo.h"

namespace orvanta {

Container::~Container() { Release(); }

void* Container::Resolve(const void* key) {
    auto found = _services.find(key);
    if (found == _services.end()) return nullptr;
    Service service = found->second;
    if (!service.binding->_object) Create(*service.binding);
    return service.cast ? service.cast(service.binding->_object) : service.binding->_object;
}

void Container::Create(BoundBase& binding) {
    if (binding._isBeingMade)
        throw InvalidOperationError("These services need each other: " + Chain(binding._name));
    struct Making {
        Making(std::vector<BoundBase*>& chain, BoundBase& binding) : chain(chain) {
            chain.push_back(&binding);
            binding._isBeingMade = true;
        }
        ~Making() {
            chain.back()->_isBeingMade = false;
            chain.pop_back();
        }
        std::vector<BoundBase*>& chain;
    };
    {
        Making making(_beingMade, binding);
        binding._make(*this);
    }
    if (!binding._object) throw InvalidOperationError("Nothing was made for " + std::string(binding._name));
    _made.push_back(&binding);
    if (binding._inject) binding._inject(*this);
    if (binding._created) binding._created();
}

void Container::Install() {
    for (size_t i = 0; i < _bindings.size(); ++i) { // making one may bind further factories
        if (_bindings[i]->_isEager && !_bindings[i]->_object) Create(*_bindings[i]);
    }
    for (size_t i = 0; i < _bindings.size(); ++i) {
        if (_bindings[i]->_hasLifecycle && _bindings[i]->_initialize) _bindings[i]->_initialize();
    }
}

void Container::Inject(RefCounted& object) {
    const ClassInfo* info = ClassInfo::Of(object).FirstRegistered();
    if (info) info->_registration->inject(*this, object);
}

Task<> Container::Dispose() {
    std::vector<Task<>> ends;
    std::vector<std::exception_ptr> errors;
    for (size_t i = _made.size(); i-- > 0;) {
        if (!_made[i]->_hasLifecycle) continue;
        try {
            _made[i]->_dispose(ends);
        } catch (...) {
            errors.push_back(std::current_exception());
        }
    }
    for (const Task<>& end : ends) {
        try {
            co_await end;
        } catch (...) {
            errors.push_back(std::current_exception());
        }
    }
    Release();
    if (errors.size() == 1) std::rethrow_exception(errors.front());
    if (!errors.empty()) throw AggregateError(errors);
}

void Container::Release() {
    while (!_made.empty()) {
        BoundBase& binding = *_made.back();
        _made.pop_back();
        binding._object = nullptr;
        binding._owner.reset();
    }
    _services.clear();
    _bindings.clear();
}

Logger* Container::GlobalLogger() { return &Get<LoggerFactory>().Get("Global"); }

void Container::RaiseMissing(std::string_view name) const {
    throw InvalidOperationError("Nothing is bound for " + Chain(name));
}

std::string Container::Chain(std::string_view last) const {
    std::string chain;
    for (const BoundBase* binding : _beingMade) chain.append(binding->_name).append(" > ");
    return chain.append(last);
}

} // namespace orvanta
