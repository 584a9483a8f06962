using Ironvale.Engine.Input;

namespace Ironvale.Combat.Control;

/// <summary>
/// The actions of a player in a match. Saved bindings refer to the actions by name, so the names must not change.
/// </summary>
public sealed partial class PlayerActions : ActionSet
{
    private const float k_StateThreshold = 0.05f;

    private PlayerActions()
    {
        ChangeSecondaReWeaponL = AddButton("ChangeSecondaReWeaponL");
        ChangeSecondaReWeaponR = AddButton("ChangeSecondaReWeaponR");
        Fire = AddButton("Fire");
        SecondaryWeapon = AddButton("Mine");
        CenterTurret = AddButton("Center Turret");
        Left = AddButton("Move Left");
        Right = AddButton("Move Right");
        Up = AddButton("Move Up");
        Down = AddButton("Move Down");
        Move = new TwoAxisAction(Left, Right, Down, Up) { StateThreshold = k_StateThreshold };
        TurretLeft = AddButton("Turret Move Left");
        TurretRight = AddButton("Turret Move Right");
        TurretUp = AddButton("Turret Move Up");
        TurretDown = AddButton("Turret Move Down");
        TurretMove = new TwoAxisAction(TurretLeft, TurretRight, TurretDown, TurretUp) { StateThreshold = k_StateThreshold };
    }

    public ButtonAction ChangeSecondaReWeaponL { get; }
    public ButtonAction ChangeSecondaReWeaponR { get; }
    public ButtonAction Fire { get; }
    public ButtonAction SecondaryWeapon { get; }
    public ButtonAction CenterTurret { get; }
    public ButtonAction Left { get; }
    public ButtonAction Right { get; }
    public ButtonAction Up { get; }
    public ButtonAction Down { get; }
    public TwoAxisAction Move { get; }
    public ButtonAction TurretLeft { get; }
    public ButtonAction TurretRight { get; }
    public ButtonAction TurretUp { get; }
    public ButtonAction TurretDown { get; }
    public TwoAxisAction TurretMove { get; }

    /// <summary>Whether the player uses any control.</summary>
    public bool AnyInUse => TurretMove.IsHeld || Move.IsHeld || AnyButtonInUse;

    /// <summary>Whether the player uses any control besides <see cref="Move"/> and <see cref="TurretMove"/>.</summary>
    public bool AnyButtonInUse =>
        ChangeSecondaReWeaponL.IsHeld || ChangeSecondaReWeaponR.IsHeld || Fire.IsHeld || SecondaryWeapon.IsHeld
        || CenterTurret.IsHeld;
}
