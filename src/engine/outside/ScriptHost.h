// The environment of the downloaded Lua scripts. A script's value is a `Value`: nil is none, integers arrive as `Long`,
// fractions as `Double`; tables, functions and lent objects are objects in it.
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Value.h"

namespace orvanta {

class ScriptArguments;
class ScriptWorld;

class ScriptError : public Error { // message: the raised text, then a line feed and the traceback
public:
    using Error::Error;
};

class ScriptTable : public RefCounted {
public:
    ScriptTable(Ref<ScriptWorld> world, int32_t reference);
    ~ScriptTable() override;

    Value Get(int64_t key) const;
    Value Get(std::string_view key) const; // one plain key, dots included
    // A Dictionary or List is refused: how trees become tables is the game's rule.
    void Set(int64_t key, const Value& value);
    void Set(std::string_view key, const Value& value);
    void SetPath(std::string_view dottedPath, const Value& value); // makes the tables on the way
    std::vector<int64_t> IntegerKeys() const;                      // ascending
    std::vector<std::string> StringKeys() const;                   // ascending by bytes

    // By exact member name; missing entries leave the defaults. Raises ScriptError when something does not fit.
    template <class Record> Record Read() const;

private:
    friend class ScriptWorld;
    Ref<ScriptWorld> _world;
    int32_t _reference;
};

class ScriptFunction : public RefCounted {
public:
    ScriptFunction(Ref<ScriptWorld> world, int32_t reference);
    ~ScriptFunction() override;

    std::vector<Value> Call(std::span<const Value> arguments); // all results; raises ScriptError

private:
    friend class ScriptWorld;
    Ref<ScriptWorld> _world;
    int32_t _reference;
};

class ScriptHost {
public:
    using HostFunction = std::function<Value(ScriptArguments& arguments)>;

    // Scripts are downloaded: one that never ends or takes all memory fails with an error, and the program goes on.
    static inline float SecondsPerCall = 10;
    static inline size_t MemoryLimit = size_t(512) << 20;

    ScriptHost();
    ~ScriptHost();
    ScriptHost(const ScriptHost&) = delete;

    void Run(std::string_view code, std::string_view chunkName); // raises ScriptError
    Value Global(std::string_view name) const;                   // "zo.getHeroConfig" is one key
    void SetGlobal(std::string_view name, const Value& value);

    // Any lambda. Arguments: texts, 32- and 64-bit integers, floating-point numbers, bool, Ref<ScriptTable>,
    // Ref<ScriptFunction>, Value, and std::optional of these where nil means something. Results: the same, or nothing.
    // What it raises becomes a script error at the calling line.
    template <class Function> void SetFunction(std::string_view name, Function function);

    Ref<ScriptTable> NewTable();
    void SuppressPrintWhile(Callback<bool()> predicate);
    void Tick(); // housekeeping; the owner calls it once a second
    void Dispose();

private:
    void SetHostFunction(std::string_view name, HostFunction function);

    Ref<ScriptWorld> _world;
};

// An object that a script may use during one call; its members and methods are those listed with Describe.h.
template <class Host> Value LendToScript(Host& host);

// --- What the templates above stand on

class ScriptArguments { // what a script gave to a host function; missing ones are nil
public:
    ScriptArguments(ScriptWorld& world, void* stack, int32_t first, std::string_view function);

    bool IsNil(int32_t index) const;
    bool Bool(int32_t index) const;
    int32_t Int(int32_t index) const;
    int64_t Long(int32_t index) const;
    double Double(int32_t index) const;
    std::string_view Text(int32_t index); // valid until the function returns
    Ref<ScriptTable> Table(int32_t index) const;
    Ref<ScriptFunction> Function(int32_t index) const;
    Value Any(int32_t index) const;

    template <class T> T Read(int32_t index);

private:
    template <class Convert> auto Converted(int32_t index, Convert convert) const;

    ScriptWorld& _world;
    void* _stack;
    int32_t _first;
    std::string_view _function;
};

class ScriptLoan : public RefCounted {
public:
    struct Member {
        std::string_view Name;
        Value (*Read)(void* host); // none for a method
        Value (*Call)(void* host, ScriptArguments& arguments);
    };
    ScriptLoan(void* host, std::span<const Member> members);
    ~ScriptLoan() override;

    void* Host; // none once the call is over
    std::span<const Member> Members;
    int32_t Calls = 0;
};

template <class T> T ScriptArguments::Read(int32_t index) {
    if constexpr (std::is_same_v<T, bool>)
        return Bool(index);
    else if constexpr (std::is_integral_v<T> && sizeof(T) <= 4)
        return static_cast<T>(Int(index));
    else if constexpr (std::is_integral_v<T>)
        return static_cast<T>(Long(index));
    else if constexpr (std::is_floating_point_v<T>)
        return static_cast<T>(Double(index));
    else if constexpr (std::is_same_v<T, std::string> || std::is_same_v<T, std::string_view>)
        return T(Text(index));
    else if constexpr (std::is_same_v<T, Ref<ScriptTable>>)
        return Table(index);
    else if constexpr (std::is_same_v<T, Ref<ScriptFunction>>)
        return Function(index);
    else if constexpr (std::is_same_v<T, Value>)
        return Any(index);
    else
        return IsNil(index) ? T() : T(Read<typename T::value_type>(index)); // std::optional
}

template <class T> Value ToScript(const T& result) {
    if constexpr (requires { result.has_value(); })
        return result ? Value(*result) : Value();
    else
        return Value(result);
}

template <class Result, class... Arguments, class Function>
Value CallFromScript(const Function& function, ScriptArguments& arguments) {
    return [&]<int32_t... Index>(std::integer_sequence<int32_t, Index...>) {
        // Braces: the arguments are read from left to right, so the first bad one is named.
        std::tuple<std::decay_t<Arguments>...> values{arguments.Read<std::decay_t<Arguments>>(Index)...};
        if constexpr (std::is_void_v<Result>) {
            function(std::move(std::get<Index>(values))...);
            return Value();
        } else {
            return ToScript(function(std::move(std::get<Index>(values))...));
        }
    }(std::make_integer_sequence<int32_t, sizeof...(Arguments)>());
}

template <class Function> void ScriptHost::SetFunction(std::string_view name, Function function) {
    const auto wrap = []<class Result, class... Arguments>(std::function<Result(Arguments...)> typed) {
        return [typed = std::move(typed)](ScriptArguments& arguments) {
            return CallFromScript<Result, Arguments...>(typed, arguments);
        };
    };
    SetHostFunction(name, wrap(std::function(std::move(function))));
}

template <class Host, auto Method, class Result, class... Arguments>
Value CallLent(void* host, ScriptArguments& arguments) {
    const auto call = [host](auto&&... values) -> Result {
        return (static_cast<Host*>(host)->*Method)(std::forward<decltype(values)>(values)...);
    };
    return CallFromScript<Result, Arguments...>(call, arguments);
}

template <class Host, auto Method, class Owner, class Result, class... Arguments>
constexpr auto LentMethod(Result (Owner::*)(Arguments...)) {
    return &CallLent<Host, Method, Result, Arguments...>;
}
template <class Host, auto Method, class Owner, class Result, class... Arguments>
constexpr auto LentMethod(Result (Owner::*)(Arguments...) const) {
    return &CallLent<Host, Method, Result, Arguments...>;
}

template <class Host, class Descriptor> constexpr ScriptLoan::Member LentMember() {
    constexpr auto pointer = Descriptor::pointer;
    if constexpr (std::is_member_function_pointer_v<decltype(Descriptor::pointer)>)
        return {Descriptor::name, nullptr, LentMethod<Host, pointer>(pointer)};
    else
        return {Descriptor::name, [](void* host) { return ToScript(static_cast<Host*>(host)->*Descriptor::pointer); },
                nullptr};
}

template <class Host> Value LendToScript(Host& host) {
    using namespace boost::describe;
    using Listed = boost::mp11::mp_append<describe_members<Host, mod_public | mod_inherited>,
                                          describe_members<Host, mod_public | mod_inherited | mod_function>>;
    static constexpr auto members = []<class... Descriptor>(boost::mp11::mp_list<Descriptor...>) {
        return std::array<ScriptLoan::Member, sizeof...(Descriptor)>{LentMember<Host, Descriptor>()...};
    }(boost::mp11::mp_rename<Listed, boost::mp11::mp_list>());
    return Value(New<ScriptLoan>(&host, members));
}

// Fills one member from a script's value. Tables are read by what the member is: a record, a list or a map.
template <class M> void ReadScriptValue(const Value& from, M& member);
Value PlainTree(const Value& from); // tables as lists (keys 1, 2, 3 ...) or dictionaries
Ref<List> PlainList(const ScriptTable& from);
Ref<Dictionary> PlainDictionary(const ScriptTable& from);
const ScriptTable& ScriptTableOf(const Value& from); // raises when it is none

template <class Record> void ReadScriptRecord(const ScriptTable& from, Record& record) {
    ForEachField(record, [&](std::string_view name, auto& member) {
        const Value value = from.Get(name);
        if (value.IsNone()) return;
        // The member starts anew, so that nothing is merged into the default.
        member = std::remove_cvref_t<decltype(member)>();
        ReadScriptValue(value, member);
    });
}

template <class M> void ReadScriptValue(const Value& from, M& member) {
    constexpr bool isText = std::is_convertible_v<const M&, std::string_view> || std::is_same_v<M, Bytes>;
    if constexpr (std::is_same_v<M, Ref<Dictionary>>) {
        member = PlainDictionary(ScriptTableOf(from));
    } else if constexpr (std::is_same_v<M, Ref<List>>) {
        member = PlainList(ScriptTableOf(from));
    } else if constexpr (fields::isOptional<M>) {
        ReadScriptValue(from, member.emplace());
    } else if constexpr (fields::isRef<M>) {
        member = New<typename M::element_type>();
        ReadScriptRecord(ScriptTableOf(from), *member);
    } else if constexpr (fields::Sequence<M> && !isText) {
        for (int64_t position = 1;; ++position) {
            const Value value = ScriptTableOf(from).Get(position);
            if (value.IsNone()) break;
            auto element = typename M::value_type();
            ReadScriptValue(value, element);
            member.push_back(std::move(element));
        }
    } else if constexpr (fields::Map<M>) {
        const auto read = [&member](const Value& name, const Value& value) {
            std::remove_const_t<decltype(member.begin()->first)> key{};
            ReadField(name, key);
            ReadScriptValue(value, member[key]);
        };
        const ScriptTable& table = ScriptTableOf(from);
        for (const std::string& name : table.StringKeys()) read(name, table.Get(name));
        for (const int64_t number : table.IntegerKeys()) read(number, table.Get(number));
    } else if constexpr (fields::isDescribed<M> && !requires { FromValue(from, member); }) {
        ReadScriptRecord(ScriptTableOf(from), member);
    } else {
        ReadField(PlainTree(from), member, KeyMatch::Exact);
    }
}

template <class Record> Record ScriptTable::Read() const {
    Record record = Record();
    try {
        ReadScriptValue(Value(Ref<ScriptTable>(const_cast<ScriptTable*>(this))), record);
    } catch (const ScriptError&) {
        throw;
    } catch (const Error& error) {
        throw ScriptError(error.Message(), std::current_exception());
    }
    return record;
}

} // namespace orvanta
