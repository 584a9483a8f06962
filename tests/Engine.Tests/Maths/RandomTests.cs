/*
 * Checks that shuffling is fair and that one seed determines what the random sources yield.
 */
namespace Ironvale.Engine.Tests.Maths;

public class RandomTests : World
{
    [Fact]
    public void A_shuffled_list_comes_in_every_order_equally_often()
    {
        var random = new RandomSource(1);
        var seen = new Dictionary<string, int>();
        for (var i = 0; i < 6000; i++)
        {
            var teams = "ABC".ToArray();
            random.Shuffle(teams);
            seen[new string(teams)] = seen.GetValueOrDefault(new string(teams)) + 1;
        }
        Assert.Equal(6, seen.Count);
        // Three letters have 6 orders, so 6000 shuffles give about 1000 each. The fixed seed makes
        // the counts the same in each run.
        Assert.All(seen.Values, static count => Assert.InRange(count, 850, 1150));
    }

    [Fact]
    public void A_seed_repeats_a_match_and_another_one_does_not()
    {
        Assert.Equal(Draw(1), Draw(1));
        Assert.NotEqual(Draw(1), Draw(2));

        // Draws from the shared source and from a source with a new seed, so both must follow from
        // the seed given to GameLoop.Begin.
        static (int, int) Draw(int seed)
        {
            GameLoop.Begin(seed);
            return (RandomSource.Shared.Whole(0, int.MaxValue), new RandomSource(RandomSource.NewSeed()).Whole(0, int.MaxValue));
        }
    }
}
