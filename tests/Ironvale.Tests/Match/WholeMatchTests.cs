using Ironvale.Match;

namespace Ironvale.Tests.Match;

public class WholeMatchTests : MatchTest
{
    [Theory]
    [InlineData("FreeForAll", 3)]
    [InlineData("TeamDeathmatch", 5)]
    [InlineData("LastManStanding", 1)]
    public void A_battle_against_bots_has_a_winner_and_leaves_nothing_behind(string mode, int target)
    {
        PlayToTheEnd(mode, seed: 1, target);
        var left = CountComponents();
        PlayToTheEnd(mode, seed: 2, target);

        Assert.Equal(left, CountComponents());
        Assert.Empty(GameManager.s_Tanks);
        Assert.Empty(GameManager.s_Vehicles);
        Assert.Empty(GameManager.s_EntityGame);
        Assert.Empty(Complaints);
    }
}
