using Ironvale.Combat.Items;
using Ironvale.Engine.Graphics;
using Ironvale.Match.Objectives;

namespace Ironvale.Tutorial;

/// <summary>Asks the player to destroy the enemy, which is the last task of the training.</summary>
public sealed class BeatEnemy : TutorialMoveBase
{
    /// <summary>
    /// The enemy's health at the beginning, which a few hits destroy. The gun that the player has set up takes at most a quarter
    /// of it before the player fires, so that the victory is the player's own.
    /// </summary>
    private const float k_health = 90;
    private const float k_leftToPlayer = 0.75f;

    // The seconds for which the player sees the points for the destroyed enemy, and its coins, which all fly to the player's
    // tank, before the last message covers them.
    private const double k_delay = 3.5;

    /// <summary>The mark above the enemy.</summary>
    public Template m_Arrow { get; set; } = null!;

    protected override void OnEnabled()
    {
        if (Enemy is not { IsAlive: true, m_Health: { } health } enemy)
        {
            tutorialManager.Next();
            return;
        }
        health.ScaleHealthTo(k_health);
        enemy.m_Instance.Require<CoinsOnDead>().fliesToVictor = true;
        m_Arrow.Place(enemy.m_Instance.Position).Require<MissionMark>().Targets.Add(health);
        var begun = Clock.GameTime;
        NextWhen(IsBeaten, k_delay);

        bool IsBeaten()
        {
            if (enemy.IsAlive)
            {
                if (Own?.m_Shooting?.FiredAt < begun)
                    health.currentHealth = MathF.Max(health.currentHealth, k_health * k_leftToPlayer);
                return false;
            }
            return true;
        }
    }
}
