using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;

namespace Ironvale.Tutorial;

/// <summary>
/// Asks the player to place a gun that fires by itself. The step ends when the gun has hit the enemy, also if the player placed
/// it before the step.
/// </summary>
public sealed class SetUpGun : TutorialMoveBase
{
    // The seconds for which the player watches the gun.
    private const double k_delay = 2;

    // The seconds until the player gets another gun, because the first one may stand too far from the enemy. Until then, the
    // counter shows that the gun was used.
    private const double k_refillDelay = 8;

    private Health? m_enemy;

    public TouchPointer m_Button { get; set; } = null!;

    protected override void OnEnabled()
    {
        if (Enemy is not { IsAlive: true, m_Health: { } enemy })
        {
            tutorialManager.Next();
            return;
        }
        m_Button.ShowSecondaryWeapon();
        // The tank already has the gun, because the lesson before needs it too.
        Own?.m_PlayMove?.secondaryWeapon?.SelectSecondaryWeapon(ArtefactType.MgStand);
        KeepStocked(ArtefactType.MgStand, k_refillDelay);
        m_enemy = enemy;
        m_enemy.onTakeDamage += OnTakeDamage;
    }

    protected override void OnDisabled() => StopListening();

    private void OnTakeDamage(float amount, SceneObject? byEnemy, Weapon weapon)
    {
        // No other gun of the training is of this kind.
        if (weapon != Weapon.Dot30MachineGun)
            return;
        StopListening();
        NextAfter(k_delay);
    }

    private void StopListening()
    {
        m_enemy?.onTakeDamage -= OnTakeDamage;
        m_enemy = null;
    }
}
