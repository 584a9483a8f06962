using Ironvale.Match;
using Ironvale.Tests.Match;

namespace Ironvale.EndToEnd.Match;

/// <summary>More matches than the quick tests have time for.</summary>
[Collection(Turns.AsPeer)]
public class MatchSeriesTests : MatchTest
{
    [Fact]
    public void Fifty_matches_end_and_leave_nothing_behind()
    {
        (string Mode, int Target)[] modes =
        [
            ("FreeForAll", 10), ("TeamDeathmatch", 5), ("LastManStanding", 1), ("FreeForAll", 1), ("TeamDeathmatch", 1),
        ];
        var left = 0;
        for (var seed = 0; seed < 50; seed++)
        {
            var (mode, target) = modes[seed % modes.Length];
            // The last two matches are on real maps.
            PlayToTheEnd(mode, seed, target, seed switch { 48 => "LanternBay", 49 => "CopperGulch", _ => Map });
            var now = CountComponents();
            Assert.Equal(seed == 0 ? now : left, now);
            left = now;
        }
        Assert.Empty(GameManager.s_Tanks);
        Assert.Empty(GameManager.s_EntityGame);
        Assert.Empty(GameManager.s_Vehicles);
        Assert.Empty(GameManager.s_AttachedWeapon);
        Assert.Empty(Complaints);
    }
}
