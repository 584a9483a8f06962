using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>
/// Asks the player to turn the turret. A <see cref="tutorialMove10_1"/> before it skips the step for players who can't do that.
/// </summary>
public sealed class tutorialMove11 : TutorialMoveBase
{
    private const float k_degrees = 10;
    private const double k_delay = 3;

    public TouchPointer m_Stick { get; set; } = null!;

    /// <summary>The text that says which key turns the turret ahead again.</summary>
    public Label m_Note { get; set; } = null!;

    protected override void OnEnabled()
    {
        if (Own is not { m_LandVehicle: { } vehicle } own)
            return;
        vehicle.enableMoveTurrent = true;
        m_Stick.ShowRightStick();
        // The touch screen shows the button for that.
        m_Note.Object.Active = !KvSystemInfo.IsTouchSuported();
        var hasPad = own.m_PlayMove?.playerInput?.PlayerActions is { } actions && actions.ActiveDevice != InputDevice.None;
        m_Note.Phrase = Phrase.Of("Training.TurretNote", hasPad ? "Y" : "C");
        own.m_Instance.Get<MyInput>()?.MakeVisibleInvisibleTouchBtns();
        own.autoFire?.CancelAutoFire();
        Quaternion? first = null;
        // The turret doesn't have to turn for a click at what it already points at.
        NextWhen(() => own.autoFire is { isTapped: true } || HasTurned(), k_delay);

        bool HasTurned()
        {
            if (vehicle.render?.m_Turrent.Alive() is not { } turret)
                return false;
            first ??= turret.LocalRotation;
            return Rotations.Angle(first.Value, turret.LocalRotation) > k_degrees;
        }
    }
}
