using Ironvale.Combat.Items;

namespace Ironvale.Tutorial;

/// <summary>Asks the player to place a piece of equipment: at first a mine, and later a gun that fires by itself.</summary>
public sealed class tutorialMove6 : TutorialMoveBase
{
    public TouchPointer m_Button { get; set; } = null!;

    /// <summary>The catalogue's name of the equipment.</summary>
    public string m_Item { get; set; } = GameConsts.k_INC_Mine;

    public ArtefactType m_Kind { get; set; } = ArtefactType.TankMine;

    protected override void OnEnabled()
    {
        m_Button.ShowSecondaryWeapon();
        LentEquipment.Lend(m_Item);
        if (Own?.m_PlayMove?.secondaryWeapon is not { } weapons)
            return;
        weapons.SelectSecondaryWeapon(m_Kind);
        weapons.RestoreCountSecondaryWeapons(m_Kind);
        var full = weapons.GetByTypeSecondaryWeapons(m_Kind).Count;
        NextWhen(() => weapons.GetByTypeSecondaryWeapons(m_Kind).Count < full);
    }
}
