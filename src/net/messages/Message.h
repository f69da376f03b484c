#pragma once

#include "engine/base/Describe.h"
#include "engine/outside/MessagePack.h"

// A message of the realtime server is a described struct: the order of the description is the order on the wire, which
// peers depend on. Numbers that the protocol keeps free stand in the struct:
//     static constexpr uint32_t WireGaps[] = {0, 3};
// and members that never travel come last, behind `static constexpr size_t WireMembers`.
// What may be absent is optional. A member of the peer's that we do not know is skipped, one that it leaves out at the
// end keeps the value that the struct begins with.
namespace orvanta {

namespace wire {

template <class Record> using Members = boost::describe::describe_members<Record, boost::describe::mod_any_access>;

template <class Record> constexpr auto Gaps() {
    if constexpr (requires { Record::WireGaps; })
        return std::to_array(Record::WireGaps);
    else
        return std::array<uint32_t, 0>();
}

template <class Record, size_t Index> constexpr auto Element() {
    constexpr size_t gapsBefore = [] {
        size_t count = 0;
        for (uint32_t gap : Gaps<Record>()) count += gap < Index;
        return count;
    }();
    constexpr bool isGap = [] {
        bool found = false;
        for (uint32_t gap : Gaps<Record>()) found |= gap == Index;
        return found;
    }();
    if constexpr (isGap)
        return WireGap;
    else
        return boost::mp11::mp_at_c<Members<Record>, Index - gapsBefore>::pointer;
}

template <class Record, size_t... Indices> constexpr auto List(std::index_sequence<Indices...>) {
    return std::tuple(Element<Record, Indices>()...);
}

template <class Record> constexpr size_t CountMembers() {
    if constexpr (requires { Record::WireMembers; })
        return Record::WireMembers;
    else
        return boost::mp11::mp_size<Members<Record>>::value;
}

} // namespace wire

template <class Record>
    requires(boost::describe::has_describe_members<Record>::value &&
             (!std::is_base_of_v<RefCounted, Record> || requires { Record::WireMembers; }))
struct WireFields<Record> {
    static constexpr auto List =
        wire::List<Record>(std::make_index_sequence<wire::CountMembers<Record>() + wire::Gaps<Record>().size()>());
    static void AfterRead(Record& record, uint32_t elements)
        requires requires { record.AfterRead(elements); }
    {
        record.AfterRead(elements);
    }
};

} // namespace orvanta
