using Ironvale.Match;

namespace Ironvale.Tests.Match;

/// <summary>Players come, hang and leave in every state of a match, and the others play on as if nothing had happened.</summary>
public class ComingAndGoingTests : MatchWorld
{
    private string Names => server.Get(static () =>
        string.Join(", ", GameManager.s_Tanks.Select(static tank => tank.GetName()).Order()));

    [Theory]
    [InlineData("FreeForAll", 6)]
    [InlineData("TeamDeathmatch", 2)]
    [InlineData("LastManStanding", 6)]
    public void Who_comes_and_goes_ten_times_leaves_the_match_as_full_and_as_colourful_as_it_was(string mode, int colours)
    {
        Meet(mode, players: 1, places: 6);
        Join(alice, "Alice", 0);
        AwaitBattle();
        for (var visit = 0; visit < 10; visit++)
        {
            Join(bob, "Bob", 1);
            AssertFull();
            bob.Do(() => Front.Leave());
            StepFor(0.2);
            AssertFull();
        }
        StepFor(4);
        Assert.Equal(GameState.Playing, alice.Get(() => Front.Match.state));

        void AssertFull() => Assert.Equal((6, colours), server.Get(static () =>
            (GameManager.s_Tanks.Count, GameManager.s_Tanks.DistinctBy(static tank => tank.m_PlayerIdentity!.m_Color.Value).Count())));
    }
}
