#pragma once

namespace orvanta {

// Empties the slots of StaticDependenciesHolder. The services of a test end with it, and the next test must not meet
// them.
void ForgetServices();

} // namespace orvanta
