#pragma once

namespace orvanta {

enum class DiplomacyRanks : int32_t { // the dark matter that each takes, spent at the embassy
    None = -1,
    Messenger = 0,
    DiplomacyRepresentative = 1500,
    Consul = 5000,
    GeneralConsul = 12000,
    Ambassador = 20000
};
BOOST_DESCRIBE_ENUM(DiplomacyRanks, None, Messenger, DiplomacyRepresentative, Consul, GeneralConsul, Ambassador)

} // namespace orvanta
