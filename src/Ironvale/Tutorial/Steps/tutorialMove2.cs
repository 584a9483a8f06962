/*
 * Ends the step when the tank is more than 10 units in a straight line from its starting point.
 */
namespace Ironvale.Tutorial;

/// <summary>Asks the player to drive.</summary>
public sealed class tutorialMove2 : TutorialMoveBase
{
    private const float k_distance = 10;

    private Vector3? m_posInitVehicle;

    public TouchPointer m_Stick { get; set; } = null!;

    protected override void OnEnabled()
    {
        m_Stick.ShowLeftStick();
        m_posInitVehicle = null;
        NextWhen(HasDriven);
    }

    private bool HasDriven()
    {
        if (Own is not { m_Instance: { } vehicle })
            return false;
        // Taken at the first check that finds a tank, so waiting for one doesn't count as driving.
        m_posInitVehicle ??= vehicle.Position;
        return Vector3.DistanceSquared(vehicle.Position, m_posInitVehicle.Value) > k_distance * k_distance;
    }
}
