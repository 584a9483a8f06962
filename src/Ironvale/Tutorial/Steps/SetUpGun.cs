using Ironvale.Combat.Items;

namespace Ironvale.Tutorial;

/// <summary>
/// Asks the player to place a gun that fires by itself. The step is skipped for players who have placed it during the praise of
/// the step before.
/// </summary>
public sealed class SetUpGun : TutorialMoveBase
{
    // The seconds for which the player watches the gun.
    private const double k_delay = 3;

    public TouchPointer m_Button { get; set; } = null!;

    protected override void OnEnabled()
    {
        if (Own?.m_PlayMove?.secondaryWeapon is not { } weapons)
            return;
        if (IsPlaced())
        {
            tutorialManager.Next();
            return;
        }
        m_Button.ShowSecondaryWeapon();
        // The tank already has the gun, because the lesson before needs it too.
        weapons.SelectSecondaryWeapon(ArtefactType.MgStand);
        NextWhen(IsPlaced, k_delay);

        bool IsPlaced()
        {
            var guns = weapons.GetByTypeSecondaryWeapons(ArtefactType.MgStand);
            return guns.Count < guns.MaxNum;
        }
    }
}
