using Ironvale.Combat.Control;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;

namespace Ironvale.Tutorial;

/// <summary>Asks the player to select another secondary weapon.</summary>
public sealed class tutorialMove10 : TutorialMoveBase
{
    private const double k_delay = 3;

    private SecondaryWeapon? m_SecondaryWeapon;
    private bool m_next;

    /// <summary>
    /// The arrow to the picture of the next weapon, which a finger taps; inactive at first. A long press of the button for
    /// equipment selects that weapon too, but a short one would lay a mine.
    /// </summary>
    public UITutorialArrow m_ArrowToNext { get; set; } = null!;

    /// <summary>The arrow that is shown after the weapon has changed; inactive at first.</summary>
    public UITutorialArrow m_UITutorialArrowChange { get; set; } = null!;

    protected override void OnEnabled()
    {
        m_next = false;
        m_ArrowToNext.Object.Active = MyInputManager.Instance?.TouchInUse() == true;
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
        m_ArrowToNext.Object.Active = false;
        m_UITutorialArrowChange.Object.Active = true;
        NextAfter(k_delay);
    }
}
