#pragma once

// What happens to a request without a connection: it waits for the next connection or fails at
// once. By default, GET requests wait. Other requests fail, because the user may no longer want the
// change later. Use `fails` for a GET request if its result is only needed for a change.
enum class WhenOffline { waits, fails };
