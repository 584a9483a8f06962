using Ironvale.Engine.Graphics;
using Ironvale.Match.Objectives;

namespace Ironvale.Tutorial;

/// <summary>Asks the player to destroy the enemy, which is the last task of the training.</summary>
public sealed class BeatEnemy : TutorialMoveBase
{
    /// <summary>
    /// The enemy's full and present health are multiplied by this number, so that a few hits destroy it. Its health bar shows no
    /// difference, because both change alike.
    /// </summary>
    private const float k_health = 0.4f;

    // The seconds for which the player sees the points for the destroyed enemy before the last message covers them.
    private const double k_delay = 2;

    /// <summary>The mark above the enemy.</summary>
    public Template m_Arrow { get; set; } = null!;

    protected override void OnEnabled()
    {
        if (Enemy is not { IsAlive: true, m_Health: { } health } enemy)
        {
            tutorialManager.Next();
            return;
        }
        health.startingHealth *= k_health;
        health.currentHealth *= k_health;
        m_Arrow.Place(enemy.m_Instance.Position).Require<MissionMark>().Targets.Add(health);
        // Turns the gun forward again, because the player has turned the turret in an earlier step of the tutorial.
        Own?.m_LandVehicle?.m_TurnToZero = true;
        NextWhen(() => !enemy.IsAlive, k_delay);
    }
}
