using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;

namespace Ironvale.Tutorial;

/// <summary>Asks the player to select another secondary weapon.</summary>
public sealed class tutorialMove10 : TutorialMoveBase
{
    private const double k_delay = 3;

    private SecondaryWeapon? m_SecondaryWeapon;
    private bool m_next;

    public TouchPointer m_Button { get; set; } = null!;

    /// <summary>The arrow that is shown after the weapon has changed; inactive at first.</summary>
    public UITutorialArrow m_UITutorialArrowChange { get; set; } = null!;

    protected override void OnEnabled()
    {
        m_next = false;
        m_Button.ShowSecondaryWeapon();
        LentEquipment.Lend(GameConsts.k_INC_Mine, GameConsts.K_INC_mgStand);
        m_SecondaryWeapon = Own?.m_PlayMove?.secondaryWeapon;
        m_SecondaryWeapon?.RestoreCountSecondaryWeapons(ArtefactType.TankMine, ArtefactType.MgStand);
        m_SecondaryWeapon?.onChangeSecondaryWeapon += OnChange;
    }

    protected override void OnDisabled() => m_SecondaryWeapon?.onChangeSecondaryWeapon -= OnChange;

    private void OnChange()
    {
        if (m_next)
            return;
        m_next = true;
        m_Button.Hide();
        m_UITutorialArrowChange.Object.Active = true;
        NextAfter(k_delay);
    }
}
