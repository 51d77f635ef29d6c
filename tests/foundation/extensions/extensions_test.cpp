/*
 * Checks the small helpers for collections, enums and scale animations. The list test compares the
 * game's random source with a twin of equal seed to see who draws from it; the animation test
 * moves time on by frames and reads the scale at chosen moments.
 */
#include "engine/motion/fixture.h"
#include "foundation/extensions/dictionary_extensions.h"
#include "foundation/extensions/enum_extensions.h"
#include "foundation/extensions/list_extensions.h"
#include "foundation/extensions/sequence_helper.h"
#include "gamedata/world_name.h"

namespace {

TEST(ListExtensions, ChanceLeavesTheGamesOwnAloneWhereItCan) {
    Clock clock;
    Random random(5);
    RandomSource same(5);
    using namespace ListExtensions;
    EXPECT_EQ(ListExtensions::Random(std::vector{7}), 7);
    std::vector<int> list(100);
    for (int i = 0; i < 100; ++i) list[std::size_t(i)] = i;
    std::vector<int> shuffled = RandomShuffle(list);
    EXPECT_NE(shuffled, list);
    std::sort(shuffled.begin(), shuffled.end());
    EXPECT_EQ(shuffled, list);
    // The twin's first draw matches, so neither the pick from one element nor the shuffle has used
    // up a number of the game's source.
    EXPECT_EQ(ListExtensions::Random(list), same.Int(0, 100));
    EXPECT_EQ(RandomOrDefault(std::vector<int>{}), 0);
    EXPECT_THROW(ListExtensions::Random(std::vector<int>{}), std::out_of_range);
}

TEST(DictionaryExtensions, UnionSumsAmounts) {
    std::map<int, int> amounts{{2, 10}};
    DictionaryExtensions::Union(amounts, std::map<int, int>{{2, 5}, {5, 1}});
    EXPECT_EQ(amounts, (std::map<int, int>{{2, 15}, {5, 1}}));
}

TEST(EnumExtensions, RefusesNumbersWithoutAMember) {
    EXPECT_EQ(EnumExtensions::ToEnum<WorldName>(2), WorldName::ReraDed);
    EXPECT_THROW(EnumExtensions::ToEnum<WorldName>(9), std::invalid_argument);
}

TEST_F(MotionTest, AttentionEndsAtTheRightSizeEvenWhenInterrupted) {
    Sequence sequence;
    SequenceHelper::HighlightCallback(sequence, thing, 0.5f, 2);
    Frame(0.7);
    // Interrupts the first highlight; the size must still end at 2 and not build on the scale
    // reached so far.
    SequenceHelper::HighlightCallback(sequence, thing, 0, 2);
    Frame(0.2);
    EXPECT_LT(thing.Scale().x, 2);
    Frame(1);
    EXPECT_FALSE(sequence);
    EXPECT_FLOAT_EQ(thing.Scale().x, 2);

    Object& label = scene->Create("label");
    sequence = SequenceHelper::ScalePunch(sequence, label, thing);
    Frame(0.13);
    // The object stood at scale 2 before, yet it reaches 1.3 and not 2.6: the punch starts from 1.
    EXPECT_FLOAT_EQ(thing.Scale().x, 1.3f);
    EXPECT_FLOAT_EQ(label.Scale().x, 1.1f);
    Frame(0.2);
    EXPECT_FLOAT_EQ(thing.Scale().x, 1);
}

}  // namespace
