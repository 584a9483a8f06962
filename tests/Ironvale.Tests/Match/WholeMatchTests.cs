using Ironvale.Engine.Input;
using Ironvale.Match;
using Ironvale.Online;

namespace Ironvale.Tests.Match;

public class WholeMatchTests : MatchTest
{
    [Theory]
    [InlineData("FreeForAll")]
    [InlineData("TeamDeathmatch")]
    [InlineData("LastManStanding")]
    public void Matches_come_to_their_end_whoever_kills_whom(string mode)
    {
        for (var round = 0; round < 10; round++)
        {
            RandomSource.Shared.Seed(round);
            var match = StartMatch(mode);
            Assert.Equal(8, GameManager.s_Tanks.Count);
            StepUntil(() =>
            {
                Brawl();
                return match.gameIsFinished;
            }, 300);
            StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene, 20);
            Assert.Empty(GameManager.s_Tanks);
            Assert.Empty(GameManager.s_Vehicles);
            Assert.Empty(GameManager.s_EntityGame);
        }
        Assert.Empty(Complaints);
    }

    private static void Brawl()
    {
        if (RandomSource.Shared.Whole(0, 20) > 0)
            return;
        InputFeed.Tap(Key.W);
        var alive = GameManager.s_Tanks.FindAll(static tank => tank is { IsAlive: true, m_enabledMoviment: true });
        if (alive.Count > 1)
            Kill(RandomSource.Shared.Pick(alive), RandomSource.Shared.Pick(alive));
    }
}
