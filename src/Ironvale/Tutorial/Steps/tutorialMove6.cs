/*
 * Restocks the mines and ends the step when their count drops below the restocked one.
 */
using Ironvale.Combat.Items;

namespace Ironvale.Tutorial;

/// <summary>Asks the player to lay a mine.</summary>
public sealed class tutorialMove6 : TutorialMoveBase
{
    public TouchPointer m_Button { get; set; } = null!;

    protected override void OnEnabled()
    {
        m_Button.ShowSecondaryWeapon();
        LentEquipment.Lend(GameConsts.k_INC_Mine);
        if (Own?.m_PlayMove?.secondaryWeapon is not { } weapons)
            return;
        weapons.SelectSecondaryWeapon(ArtefactType.TankMine);
        weapons.RestoreCountSecondaryWeapons(ArtefactType.TankMine);
        // Read after the restocking: a count of 0 from before it could never be undercut, and the
        // step wouldn't end.
        var full = weapons.GetByTypeSecondaryWeapons(ArtefactType.TankMine).Count;
        NextWhen(() => weapons.GetByTypeSecondaryWeapons(ArtefactType.TankMine).Count < full);
    }
}
