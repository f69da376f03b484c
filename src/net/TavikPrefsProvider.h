#pragma once

namespace orvanta {

class TavikPrefsProvider {}; // preferences kept in the key-value store

} // namespace orvanta
