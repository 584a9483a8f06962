using Ironvale.Engine.Input;

namespace Ironvale.Combat.Control;

/// <summary>What a player can do in a match. The names stand in saved bindings.</summary>
public sealed partial class PlayerActions : ActionSet
{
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
        Move = new TwoAxisAction(Left, Right, Down, Up) { StateThreshold = 0.05f };
        TurretLeft = AddButton("Turret Move Left");
        TurretRight = AddButton("Turret Move Right");
        TurretUp = AddButton("Turret Move Up");
        TurretDown = AddButton("Turret Move Down");
        TurretMove = new TwoAxisAction(TurretLeft, TurretRight, TurretDown, TurretUp) { StateThreshold = 0.05f };
    }

    /// <summary>
    /// Actions for a device, or for any with null, with the player's own bindings for it if there are any. Dispose them after use.
    /// </summary>
    public static PlayerActions CreateWithDefaultBindings(InputDevice? device, bool pSetDefautlKeyboardMap) =>
        throw new NotImplementedException();
}
