#pragma once

// What becomes of a request while there is no connection: it waits for the next one, or fails at
// once. What only reads waits. A change doesn't, unless it says so: its user may have given it up
// by then. Neither does what a change reads first.
enum class WhenOffline { waits, fails };
