/*
 * Plays one team match in several worlds, a server and the players alice and bob, and compares
 * what each player's display shows. Do and Get run a piece of code inside one world, so the static
 * properties Paints, Results and Plates give a different answer for each player. Kills are made on
 * the server, and the worlds are stepped before the displays are read, so that the news can
 * arrive.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>Players of different sides look at the same team match.</summary>
public class SidesAsSeenTests : MatchWorld
{
    /// <summary>
    /// Bots are left out, and the names are sorted so that the order of the tanks in a world
    /// doesn't matter. Only the first six digits of the colour are compared.
    /// </summary>
    private static string Paints => string.Join(", ", GameManager.s_Tanks.Where(static tank => tank.isHumanPlayer)
        .Select(static tank => $"{tank.GetName()} {tank.m_PlayerIdentity!.Paint.ToHex()[..6]}").Order());

    private static string Results => string.Join(", ", HUDPanel.Instance!.m_Results.Object.GetAllInTree<UIMatchResult>()
        .Select(static row => $"{row.m_Name.Text} {row.m_Score.Text}{(row.m_Own.Object.Active ? " (own)" : "")}"));

    private static string Plates => string.Join(", ", HUDPanel.Instance!.m_PanelScore.Object.GetAllInTree<InGameNotificationLink>()
        .Select(static row => row.GetNotificationText()));

    [Fact]
    public void Each_player_sees_the_own_side_in_blue_and_the_other_one_in_red()
    {
        Meet("TeamDeathmatch");
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        AwaitBattle();
        StepFor(1);
        Assert.Equal("Alice 4E8AD0, Bob DE5B44", alice.Get(static () => Paints));
        Assert.Equal("Alice DE5B44, Bob 4E8AD0", bob.Get(static () => Paints));

        server.Do(static () => Front.Kill("Bob", "Alice"));
        StepFor(1);
        // Alice's kill gives one point to her side. It is the blue one on her display and the red
        // one on Bob's, so the same score appears under swapped names.
        Assert.Equal("1º BLUE - 1 point, 2º RED - 0 points", alice.Get(static () => Plates));
        Assert.Equal("1º RED - 1 point, 2º BLUE - 0 points", bob.Get(static () => Plates));

        // Alice's side already has one point, so with a limit of two the next kill ends the match.
        // The victim is any living enemy, because Bob may not be back yet.
        server.Do(static () =>
        {
            ((TeamDeathmatch)Front.Match.rulesProcessor!).killLimit = 2;
            Front.Kill(GameManager.s_Tanks.First(static tank => tank.IsAlive && GameManager.AreEnemies(
                tank.m_Instance, Front.Tank("Alice").m_Instance)).GetName(), "Alice");
        });
        StepFor(1);
        Assert.Equal("BLUE 2 (own), RED 0", alice.Get(static () => Results));
        Assert.Equal("RED 2, BLUE 0 (own)", bob.Get(static () => Results));
        Assert.Contains("BLUE</color> wins", alice.Get(static () => Front.News));
        Assert.Contains("RED</color> wins", bob.Get(static () => Front.News));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_player_who_joins_a_full_team_match_gets_the_chosen_side(int side)
    {
        // One player is enough to begin, so the battle is already running with Alice when Bob
        // connects.
        Meet("TeamDeathmatch", players: 1);
        Join(alice, "Alice", 0);
        AwaitBattle();
        bob.Do(static () => Front.Join());
        StepFor(0.2);
        Assert.Equal(side, server.Get(() =>
        {
            var sides = Front.Match.rulesProcessor!.Sides;
            // Bob joined second, so his connection is at index 1. The index of his tank's colour
            // among the sides must then be the one that was asked for.
            Front.Match.CreatePlayerTank(
                0, NetServer.Connections[1], new PlayerCard(new VehicleData("armorcar"), "Bob", sides[side]), takesPart: true);
            return Array.IndexOf(sides, Front.Tank("Bob").m_PlayerIdentity!.m_Color.Value);
        }));
    }
}
