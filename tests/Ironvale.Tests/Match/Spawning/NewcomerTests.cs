/*
 * Measures how long the only bot leaves a respawned tank alone: the game time from the tank's
 * return until the bot's behaviour tree names it as enemy must lie within the case's bounds.
 */
using Ironvale.Match;

namespace Ironvale.Tests.Match;

public class NewcomerTests : MatchTest
{
    [Theory]
    [InlineData(false, 2.5, 6)]
    [InlineData(true, 0, 1.5)]
    public void Bots_spare_a_new_tank_until_it_has_been_there_for_a_while_or_fires(bool fires, double least, double most)
    {
        StartBattle("FreeForAll", tanks: 2);
        Kill(Own, null);
        StepUntil(static () => Own is { IsAlive: true, m_enabledMoviment: true }, 20);
        var back = Clock.GameTime;
        var bot = Bots.Single();
        // Points from the tank towards the origin, 8 units long.
        var away = Vector3.Normalize(-Own.m_Instance.Position) * 8;
        bot.m_Instance.Position = Own.m_Instance.Position + away;
        if (fires)
            Own.m_Shooting!.ImediateFire();

        StepUntil(() => bot.behaviorTree!.Get<SceneObject>("Enemy") == Own.m_Instance);

        Assert.InRange(Clock.GameTime - back, least, most);
    }
}
