using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Objects;

namespace Ironvale.Tutorial;

/// <summary>Drive over one's own mine. It must follow the step that lends the mines, since it takes them back.</summary>
public sealed class tutorialMove7 : TutorialMoveBase
{
    private const double k_refillInterval = 0.5;

    private Health? m_health;

    protected override void OnEnabled()
    {
        m_health = Own?.m_Health;
        m_health?.onTakeDamage += OnTakeDamage;
        StartRoutine(Refill());
    }

    protected override void OnDisabled()
    {
        m_health?.onTakeDamage -= OnTakeDamage;
        m_health = null;
        LentEquipment.TakeBack();
    }

    private void OnTakeDamage(float amount, SceneObject? byEnemy, Weapon weapon)
    {
        if (weapon == Weapon.TankMine)
            tutorialManager.Next();
    }

    /// <summary>Whoever has lost his mine lays another one.</summary>
    private static IEnumerator<Wait?> Refill()
    {
        var interval = Wait.Seconds(k_refillInterval);
        while (true)
        {
            yield return interval;
            if (Own?.m_PlayMove?.secondaryWeapon is { } weapons
                && weapons.GetByTypeSecondaryWeapons(ArtefactType.TankMine).Count == 0)
                weapons.RestoreCountSecondaryWeapons(ArtefactType.TankMine);
        }
    }
}
