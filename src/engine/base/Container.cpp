/*
 * Makes services when they are first asked for and ends them in reverse order. `Resolve` finds the
 * binding of a key and has `Create` build its object once; the maker may resolve further services
 * here, which nests the calls. `Install` makes the eager services and then initializes, `Dispose`
 * runs the asynchronous ends, and `Release`, also called by the destructor, lets the objects go.
 * `made` lists services as they are completed, so those needed by a maker stand before the one
 * that needed them.
 */
#include "engine/base/Container.h"

#include "engine/base/ClassInfo.h"

namespace orvanta {

namespace {

// Built on first use, so a registration during static initialization finds it ready. The order by
// name makes `BindRegistered` independent of the order of registration. The keys are views, so the
// names must outlive the map.
std::map<std::string_view, void (*)(Container&)>& RegisteredServices() {
    static std::map<std::string_view, void (*)(Container&)> byName;
    return byName;
}

} // namespace

std::shared_ptr<void> services::Owner(void* object, void (*end)(void* object)) {
    return {object, end};
}

void services::Register(std::string_view name, void (*bind)(Container&)) {
    RegisteredServices()[name] = bind;
}

struct Container::Tables {
    struct Service {
        BoundBase* binding = nullptr;
        void* (*cast)(void* object) = nullptr; // for a further type of the object
    };
    // Several keys may lead to one binding; `bindings` alone owns it.
    std::unordered_map<const void*, Service> services;
    std::vector<std::unique_ptr<BoundBase>> bindings;
    std::vector<BoundBase*> beingMade;
    std::vector<BoundBase*> made;
};

Container::Container() : _tables(std::make_unique<Tables>()) {}
Container::~Container() {
    Release();
}

void Container::BindRegistered() {
    for (const auto& [name, bind] : RegisteredServices()) bind(*this);
}

bool Container::IsBound(const void* key) const {
    return _tables->services.contains(key);
}

BoundBase* Container::BindingOf(const void* key) const {
    auto found = _tables->services.find(key);
    return found == _tables->services.end() || found->second.cast ? nullptr : found->second.binding;
}

void Container::Own(const void* key, BoundBase* binding) {
    _tables->bindings.emplace_back(binding);
    // A key bound again leads to the new binding. The old one stays owned, so aliases that point
    // to it remain valid.
    _tables->services[key] = {binding, nullptr};
}

void Container::Alias(const void* key, BoundBase& binding, void* (*cast)(void*)) {
    _tables->services[key] = {&binding, cast};
}

void* Container::Resolve(const void* key) {
    auto found = _tables->services.find(key);
    if (found == _tables->services.end()) return nullptr;
    // Copied, because creating the service may bind others, and a map that grows invalidates
    // `found`.
    Tables::Service service = found->second;
    if (!service.binding->_object) Create(*service.binding);
    return service.cast ? service.cast(service.binding->_object) : service.binding->_object;
}

void Container::Create(BoundBase& binding) {
    // If A needs B and B needs A, the message ends in "A > B > A".
    if (binding._isBeingMade) throw InvalidOperationError("These services need each other: " + Chain(binding._name));
    struct Making {
        Making(std::vector<BoundBase*>& chain, BoundBase& binding) : chain(chain) {
            chain.push_back(&binding);
            binding._isBeingMade = true;
        }
        // Runs on an exception too, so a failed service does not stay marked as being made and can
        // be tried again.
        ~Making() {
            chain.back()->_isBeingMade = false;
            chain.pop_back();
        }
        std::vector<BoundBase*>& chain;
    };
    {
        Making making(_tables->beingMade, binding);
        if (binding._maker)
            binding._maker(*this);
        else
            binding._make(*this);
    }
    if (!binding._object) throw InvalidOperationError("Nothing was made for " + std::string(binding._name));
    // Noted once the maker is done, behind the services it asked for. The object is set and the
    // mark is gone by now, so services may need each other through injection, though not through
    // their makers.
    _tables->made.push_back(&binding);
    if (binding._inject) binding._inject(*this);
    if (binding._created) binding._created();
}

void Container::Install() {
    // Making one service may bind further factories.
    for (size_t i = 0; i < _tables->bindings.size(); ++i) {
        if (_tables->bindings[i]->_isEager && !_tables->bindings[i]->_object) Create(*_tables->bindings[i]);
    }
    // A second pass, so that every eager service exists before the first initializer runs.
    for (size_t i = 0; i < _tables->bindings.size(); ++i) {
        if (_tables->bindings[i]->_hasLifecycle && _tables->bindings[i]->_initialize)
            _tables->bindings[i]->_initialize();
    }
}

// A class that is not registered gets what its nearest registered base asks for; without such a
// base nothing happens.
void Container::Inject(RefCounted& object) {
    const ClassInfo* info = ClassInfo::Of(object).FirstRegistered();
    if (info) info->_registration->inject(*this, object);
}

Task<> Container::Dispose() {
    std::vector<Task<>> ends;
    std::vector<std::exception_ptr> errors;
    // Later services end first, as they may use earlier ones. An error is kept and the rest still
    // get their turn.
    for (size_t i = _tables->made.size(); i-- > 0;) {
        if (!_tables->made[i]->_hasLifecycle) continue;
        try {
            _tables->made[i]->_dispose(ends);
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
    // A single error keeps its own type; several are thrown together.
    if (errors.size() == 1) std::rethrow_exception(errors.front());
    if (!errors.empty()) throw AggregateError(errors);
}

void Container::Release() {
    while (!_tables->made.empty()) {
        BoundBase& binding = *_tables->made.back();
        // Off the list before the owner is reset, since a destructor run by that may come back to
        // this container. The loop looks at the end of the list anew each time, so a service made
        // meanwhile goes too.
        _tables->made.pop_back();
        binding._object = nullptr;
        binding._owner.reset();
    }
    _tables->services.clear();
    _tables->bindings.clear();
}

Logger* Container::GlobalLogger() {
    return &Get<LoggerFactory>().Get("Global");
}

void Container::RaiseMissing(std::string_view name) const {
    throw InvalidOperationError("Nothing is bound for " + Chain(name));
}

// Lists the services being made, outermost first, which shows who asked for `last`.
std::string Container::Chain(std::string_view last) const {
    std::string chain;
    for (const BoundBase* binding : _tables->beingMade) chain.append(binding->_name).append(" > ");
    return chain.append(last);
}

} // namespace orvanta
