using Ironvale.Combat.Control;

namespace Ironvale.Tutorial;

/// <summary>Asks the player to turn the turret.</summary>
public sealed class tutorialMove11 : TutorialMoveBase
{
    private const float k_degrees = 10;
    private const double k_delay = 3;

    public TouchPointer m_Stick { get; set; } = null!;

    public TouchPointer m_Button { get; set; } = null!;

    protected override void OnEnabled()
    {
        if (tutorialMove10_1.HasOnlyRemote)
        {
            tutorialManager.Next();
            return;
        }
        if (Own is not { m_LandVehicle: { } vehicle } own)
            return;
        vehicle.enableMoveTurrent = true;
        m_Stick.ShowRightStick();
        m_Button.ShowCentreTurret();
        own.m_Instance.Get<MyInput>()?.MakeVisibleInvisibleTouchBtns();
        Quaternion? first = null;
        NextWhen(HasTurned, k_delay);

        bool HasTurned()
        {
            if (vehicle.render?.m_Turrent.Alive() is not { } turret)
                return false;
            first ??= turret.LocalRotation;
            return Rotations.Angle(first.Value, turret.LocalRotation) > k_degrees;
        }
    }
}
