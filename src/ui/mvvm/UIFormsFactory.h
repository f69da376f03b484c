#pragma once

namespace orvanta {

class UIFormsFactory {}; // makes forms

} // namespace orvanta
