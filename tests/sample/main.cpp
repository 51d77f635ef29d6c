/*
 * Hands Launch the sample's start function and a script that shoots town and window.
 */
#include "engine/app/launch.h"
#include "sample/sample.h"

int main(int count, char** words) {
    return Launch({"Engine sample", "1.0.0", &Sample::Start,
                   "wait 0.5 ; shot sample_town.png ; tap build ; wait 1 ; shot sample_window.png"},
                  count, words);
}
