using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;

namespace Ironvale.Tutorial;

/// <summary>
/// Asks the player to place a gun that fires by itself. The step ends when the gun has hit the enemy, also if the player placed
/// it before the step. If the enemy is destroyed, it is enough to place the gun.
/// </summary>
public sealed class SetUpGun : TutorialMoveBase
{
    // The seconds for which the player watches the gun.
    private const double k_delay = 2;

    // The seconds until the player gets another gun, because the first one may stand too far from the enemy. Until then, the
    // counter shows that the gun was used.
    private const double k_refillDelay = 8;

    private Health? m_enemy;
    private bool m_hasHit;

    public TouchPointer m_Button { get; set; } = null!;

    protected override void OnEnabled()
    {
        m_Button.ShowSecondaryWeapon();
        // The tank already has the gun, because the lesson before needs it too.
        var weapons = Own?.m_PlayMove?.secondaryWeapon;
        weapons?.SelectSecondaryWeapon(ArtefactType.MgStand);
        KeepStocked(ArtefactType.MgStand, k_refillDelay);
        m_hasHit = false;
        m_enemy = Enemy?.m_Health;
        m_enemy?.onTakeDamage += OnTakeDamage;
        NextWhen(IsDone, k_delay);

        bool IsDone() => m_hasHit
            || (Enemy is not { IsAlive: true } && weapons?.GetByTypeSecondaryWeapons(ArtefactType.MgStand).Count is not > 0);
    }

    protected override void OnDisabled()
    {
        m_enemy?.onTakeDamage -= OnTakeDamage;
        m_enemy = null;
    }

    // No other gun of the training is of this kind.
    private void OnTakeDamage(float amount, SceneObject? byEnemy, Weapon weapon) => m_hasHit |= weapon == Weapon.Dot30MachineGun;
}
