#pragma once

/// The pager and the road picker of the sample screen "pager":
///
///     do sample pager
///     get pager                       # its page, where its pages stand, and which are active
void StartPagerSample();
