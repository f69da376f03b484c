/*
 * Batches statistics for sending: one request carries two independent lists, one of events
 * labelled with text and one of generic events with numbered places for integers, floating-point
 * numbers and strings. The events are plain data; whoever builds one fills it and then adds it to
 * the matching list.
 */
#pragma once

#include "net/messages/Message.h"

namespace orvanta::Halvex {

struct SectionedEvent {
    std::optional<std::string> Section;
    std::optional<std::string> Type;
    std::optional<std::string> Subtype;
    std::optional<std::string> Name;
    int32_t Value = 0;
    std::optional<std::string> Data;
    DateTime Time;
};
BOOST_DESCRIBE_STRUCT(SectionedEvent, (), (Section, Type, Subtype, Name, Value, Data, Time))

// One analytics event. What its numbered places hold is fixed for each kind of event by the class that builds it.
struct GenericEvent {
    uint64_t UserId = 0;
    DateTime CreatedAt;
    uint32_t EventId = 0;
    uint32_t Build = 0;
    uint32_t Platform = 0;
    // An absent value differs from a zero, so leave unused places unset instead of writing 0.
    std::optional<int64_t> I1;
    std::optional<int64_t> I2;
    std::optional<int64_t> I3;
    std::optional<int64_t> I4;
    std::optional<double> F1;
    std::optional<double> F2;
    std::optional<double> F3;
    std::optional<double> F4;
    std::optional<std::string> S1;
    std::optional<std::string> S2;
    std::optional<std::string> S3;
    std::optional<std::string> S4;
    std::optional<std::string> S5;
    std::optional<std::string> S6;
    std::optional<std::string> S7;
    std::optional<std::string> S8;
    std::optional<std::string> S9;
    std::optional<std::string> S10;
    // The numbering resumes here because places follow the describe list, not the kind of value:
    // counted from zero, I4 is member 8 and I5 is member 23, after F1 to F4 and S1 to S10. Sorting
    // the members by name would move values to other places.
    std::optional<int64_t> I5;
    std::optional<int64_t> I6;
    std::optional<int64_t> I7;
    std::optional<int64_t> I8;
    std::optional<int64_t> I9;
    std::optional<int64_t> I10;
    std::optional<double> F5;
    std::optional<double> F6;
    std::optional<double> F7;
    std::optional<double> F8;
    std::optional<double> F9;
    std::optional<double> F10;
    std::optional<std::string> J1;
    std::optional<std::string> J2;
    std::optional<std::string> J3;
    std::optional<std::string> J4;
    std::optional<std::string> S11;
    std::optional<std::string> S12;
    std::optional<std::string> S13;
    std::optional<std::string> S14;
    std::optional<std::string> S15;
};
BOOST_DESCRIBE_STRUCT(GenericEvent, (),
                      (UserId, CreatedAt, EventId, Build, Platform, I1, I2, I3, I4, F1, F2, F3, F4, S1, S2, S3, S4, S5,
                       S6, S7, S8, S9, S10, I5, I6, I7, I8, I9, I10, F5, F6, F7, F8, F9, F10, J1, J2, J3, J4, S11, S12,
                       S13, S14, S15))

struct SendStatisticsRequest {
    // Both lists start present and empty, so events can be appended straight away.
    std::optional<std::vector<SectionedEvent>> SectionedEvents = std::vector<SectionedEvent>();
    std::optional<std::vector<GenericEvent>> GenericEvents = std::vector<GenericEvent>();
};
BOOST_DESCRIBE_STRUCT(SendStatisticsRequest, (), (SectionedEvents, GenericEvents))

} // namespace orvanta::Halvex
