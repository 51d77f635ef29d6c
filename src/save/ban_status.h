#pragma once

/// What the server allows this account: all, to play on alone, or nothing. Null: the server has not said.
enum class BanStatus { Null, NotBanned, PartBanned, FullBanned };
