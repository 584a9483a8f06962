using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Input;
using Ironvale.Match;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Combat.Control;

/// <summary>Applies the player's input to the vehicle, once per frame.</summary>
public sealed partial class PlayMove
{
    // Seconds after the last click or tap at a target until the gun turns ahead again. Guns are loaded sooner, so the gun still
    // follows a player who clicks at the same target again and again.
    private const float k_ToTurnAhead = 1.5f;

    // The smallest angle in degrees between the gun and the vehicle's front at which shots clearly go aside.
    private const float k_Aside = 40;

    private const string k_GunPointsAside = "Geral.GunPointsAside";

    private readonly Detour m_Detour = new();

    // True from a pause until the player's input controls the vehicle again.
    private bool m_WasPausing;

    // Whether the gun was last turned by a click or tap instead of the controls for the turret, and when it last aimed so.
    private bool m_IsTurnedByTap;
    private double m_AimedByTapAt;

    // Whether the player has steered without a break since before the last click or tap.
    private bool m_DrivesOn;

    /// <summary>
    /// Whether this player has opened the pause panel, so that the device controls the panel instead of the vehicle. The keyboard
    /// belongs to the first player.
    /// </summary>
    private bool IsAskedToLeave(PlayerActions actions) =>
        WindowsManager.Instance?.abandonGamePanel?.playerInputDevice is { } device
        && (device == actions.ActiveDevice || (device == InputDevice.None && playerInput!.NumPlayer == 1));

    private void Control(LandVehicle vehicle)
    {
        vehicle.m_MoveRelative = true;
        if (playerInput?.PlayerActions is not { } actions || IsAskedToLeave(actions))
        {
            vehicle.m_MovementInputValue = 0;
            vehicle.m_TurnInputValue = 0;
            vehicle.m_TurretHInputValue = 0;
            vehicle.m_TurretVInputValue = 0;
            m_WasPausing = true;
            return;
        }
        if (m_WasPausing)
        {
            // The press that has closed the pause panel must neither fire nor lay a mine.
            m_WasPausing = false;
            m_Presses.Clear();
            actions.Fire.Swallow();
            actions.SecondaryWeapon.Swallow();
        }
        Aim(vehicle, actions);
        EndTurnToTap(vehicle, actions.Move.Value);
        var move = m_Detour.Apply(actions.Move.Value, vehicle);
        vehicle.m_TurnInputValue = move.X;
        vehicle.m_MovementInputValue = move.Y;
        if (secondaryWeapon is { } carried)
            UseSecondaryWeapon(carried, actions);
        CentreTurret(vehicle, actions);
        TurnAheadAfterTap(vehicle, actions);
        if (m_TankShooting is { } gun)
        {
            AdviseToTurnAhead(vehicle, gun, actions);
            UseGun(gun, actions);
        }
    }

    private void Aim(LandVehicle vehicle, PlayerActions actions)
    {
        var stick = actions.TurretMove.Value;
        // While the player holds a press on the battlefield, the turret follows it and ignores its stick and keys. Otherwise each
        // movement of the stick would cancel the aiming, and the gun would never fire.
        var isFree = !enableAutoFire || !m_Presses.Exists(static press => press.IsHeld);
        if (isFree && (MathF.Abs(stick.X) > k_TurretDeadZone || MathF.Abs(stick.Y) > k_TurretDeadZone))
        {
            m_AutoFire?.CancelAutoFire();
            vehicle.m_TurnToZero = m_TurretButtonPress = m_IsTurnedByTap = false;
        }
        else
        {
            stick = Vector2.Zero;
        }
        vehicle.m_TurretHInputValue = stick.X;
        vehicle.m_TurretVInputValue = stick.Y;
    }

    /// <summary>
    /// A vehicle without a turret turns to what the player has clicked on, and drives on meanwhile. It obeys the player again as soon
    /// as new steering begins or something blocks the turn.
    /// </summary>
    private void EndTurnToTap(LandVehicle vehicle, Vector2 steering)
    {
        if (!vehicle.AimsWithHull || m_AutoFire is not { seekTarget: true, isTapped: true } aimer || steering == Vector2.Zero)
            m_DrivesOn = steering != Vector2.Zero;
        else if (!m_DrivesOn || aimer.IsStuck)
            aimer.CancelAutoFire();
    }

    /// <summary>
    /// A short press places a piece of the selected equipment when the button is released. A long one selects the next kind
    /// instead, if the vehicle carries several.
    /// </summary>
    private void UseSecondaryWeapon(SecondaryWeapon carried, PlayerActions actions)
    {
        if (actions.SecondaryWeapon.WasPressed)
        {
            m_ButtonB_Press = true;
            m_time_ButtonB_Press = 0;
        }
        // With a single kind there is nothing to select, so a long press is as good as a short one.
        else if (m_ButtonB_Press && actions.SecondaryWeapon.IsHeld && carried.CountSecondaryWeapons() > 1)
        {
            // The frame in which the button was pressed doesn't count, because its time had passed before the press. On a slow
            // device it would make every press a long one.
            m_time_ButtonB_Press += Clock.FrameTime;
            if (m_time_ButtonB_Press > k_TimeHoldButtonToChangeSecWeapon)
            {
                m_ButtonB_Press = false;
                ChangeWeapon(carried.SelectNextSecondaryWeapon);
            }
        }
        else if (m_ButtonB_Press && actions.SecondaryWeapon.WasReleased)
        {
            m_ButtonB_Press = false;
            PlaceEquipment();
        }
        if (actions.ChangeSecondaReWeaponL.WasPressed)
            ChangeWeapon(carried.SelectPriorSecondaryWeapon);
        else if (actions.ChangeSecondaReWeaponR.WasPressed)
            ChangeWeapon(carried.SelectNextSecondaryWeapon);
    }

    /// <summary>
    /// Places one piece of the selected equipment behind the vehicle, or tells the player why that isn't possible.
    /// </summary>
    public void PlaceEquipment()
    {
        if (!enableMoviment || GameManager.GameInPause() || secondaryWeapon is not { } carried || carried.Laucher())
            return;
        var reason = carried.CountSecondaryWeapons() == 0 ? "Geral.NothingToPlace"
            : carried.GetItensCount() == 0 ? carried.IsMineSelected ? "Geral.NoneLeftToPlace" : "Geral.NoneLeft"
            : "Geral.NoRoomToPlace";
        WindowsManager.TellNews(Strings.GetValue(reason), k_TellWhyNot);
    }

    public void SelectNextEquipment()
    {
        if (enableMoviment && secondaryWeapon is { } carried)
            ChangeWeapon(carried.SelectNextSecondaryWeapon);
    }

    private void ChangeWeapon(Action select)
    {
        AudioManager.PlaySoundUI(m_ClipChangeSecWeapon);
        select();
    }

    private void CentreTurret(LandVehicle vehicle, PlayerActions actions)
    {
        if (actions.CenterTurret.WasPressed)
        {
            m_TurretButtonPress = true;
        }
        else if (m_TurretButtonPress && actions.CenterTurret.WasReleased)
        {
            m_TurretButtonPress = false;
            m_AutoFire?.CancelAutoFire();
            vehicle.m_TurnToZero = true;
            TankAdvice.Follow(k_GunPointsAside);
        }
    }

    /// <summary>
    /// After a click or tap the gun stays turned to that place. When the player drives on, it turns ahead again, because shots
    /// that are fired by a key or button are expected to go where the tank drives. A player who has turned the turret by its own
    /// controls keeps it there.
    /// </summary>
    private void TurnAheadAfterTap(LandVehicle vehicle, PlayerActions actions)
    {
        if (m_AutoFire is { seekTarget: true, isTapped: true })
        {
            m_IsTurnedByTap = true;
            m_AimedByTapAt = Clock.GameTime;
        }
        else if (m_IsTurnedByTap && actions.Move.Value != Vector2.Zero && Clock.HasPassed(m_AimedByTapAt, k_ToTurnAhead))
        {
            m_IsTurnedByTap = false;
            vehicle.m_TurnToZero = true;
        }
    }

    /// <summary>
    /// Tells a player who drives and fires by the keyboard, while the gun points aside, how to turn the gun ahead.
    /// </summary>
    private void AdviseToTurnAhead(LandVehicle vehicle, Shooting gun, PlayerActions actions)
    {
        if (actions.Fire.WasPressed && !vehicle.m_TurnToZero && !m_IsTurnedByTap && !KvSystemInfo.IsTouchSuported()
            && actions.ActiveDevice == InputDevice.None && actions.Move.Value != Vector2.Zero
            && gun.GetFireTransform() is { } muzzle && Rotations.Angle(muzzle.Forward, vehicle.Object.Forward) > k_Aside)
            OwnMoments.Advise(k_GunPointsAside, Object);
    }

    private void UseGun(Shooting gun, PlayerActions actions)
    {
        if (actions.Fire.WasPressed)
        {
            m_AutoFire?.CancelAutoFire();
            gun.PullTrigger();
        }
        if (actions.Fire.IsHeld)
            gun.HoldTrigger();
        else if (actions.Fire.WasReleased)
            gun.ReleaseTrigger();
        else if (enableAutoFire && m_AutoFire is { } aimer)
            ReadTaps(gun, aimer);
    }
}
