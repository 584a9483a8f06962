using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

public class TeamArrowTests : MatchTest
{
    [Fact]
    public void A_player_joins_the_blue_side_and_sees_enemies_in_red_and_only_the_own_tank_in_white()
    {
        StartMatch("TeamDeathmatch");
        Assert.Equal("4E8AD0", Own.m_PlayerIdentity!.m_Color.Value.ToHex()[..6]);
        Assert.All(GameManager.s_Tanks, static tank => Assert.Equal(
            (GameManager.AreEnemies(Own.m_Instance, tank.m_Instance), tank == Own), ColoursOf(tank)));

        static (bool IsRed, bool IsWhite) ColoursOf(TankManager tank)
        {
            var colour = tank.m_Instance.Require<ModelOutline>().Colour;
            return (colour == SideMark.Enemy, colour == Color.White);
        }
    }

    [Fact]
    public void Only_arrows_to_enemies_have_a_red_tip()
    {
        StartMatch("TeamDeathmatch");
        // Tanks of both sides stand beyond the edge of the screen. This waits until arrows point to a friend and to an enemy.
        var seen = new HashSet<(bool IsEnemy, Color Tip)>();
        for (var i = 0; i < 100 && seen.Count < 2; i++)
        {
            GameLoop.StepFor(0.1);
            var arrows = UIInfoGame.Instance!.listOffScreendIndicator;
            for (var tank = 0; tank < Math.Min(arrows.Count, GameManager.s_Tanks.Count); tank++)
            {
                if (arrows[tank] is { Object.ActiveInTree: true } arrow)
                    seen.Add((GameManager.AreEnemies(Own.m_Instance, GameManager.s_Tanks[tank].m_Instance), arrow.Tip.Color));
            }
        }
        Assert.Equal([(false, Theme.Text), (true, Theme.Bad)], seen.OrderBy(static pair => pair.IsEnemy));
    }
}
