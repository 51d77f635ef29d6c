#pragma once

/// What the server allows an account: everything, playing on without other players, or nothing. `Null`: the server has
/// not said.
enum class BanStatus { Null, NotBanned, PartBanned, FullBanned };
