#pragma once

// What happens to a request without a connection: it waits for the next one or fails at once. By
// default, GET requests wait. Others fail, because the user may not want a change later. Use
// `fails` for a GET request if its result is only needed for a change.
enum class WhenOffline { waits, fails };
