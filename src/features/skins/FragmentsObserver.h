#pragma once

namespace orvanta {

class FragmentsObserver {}; // notices new fragments of cards

} // namespace orvanta
