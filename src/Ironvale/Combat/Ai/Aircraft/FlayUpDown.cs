using Ironvale.Combat.Vehicles;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Makes a helicopter take off or land. Taking off fails if the helicopter already flies at its height, and landing fails if it
/// is already on the ground.
/// </summary>
public sealed class FlayUpDown : TreeTask
{
    /// <summary>The flying height in metres above the ground.</summary>
    public Shared<float>? FlayHeight;

    /// <summary>Seconds until the rotors have their full speed before the take-off, or are slow after the landing.</summary>
    public Shared<float> TimeStopStartRotor = 0;

    /// <summary>The vertical speed in metres per second.</summary>
    public Shared<float> speed = 0;

    /// <summary>The helicopter has arrived when the squared distance to the end of its way is below this.</summary>
    public Shared<float> arriveDistance = 0.1f;

    public Shared<bool> up = false;

    /// <summary>The power that the rotors keep on the ground, from 0 to 1.</summary>
    public Shared<float> IdleSpeedRotor = 0;

    private Heli? m_Heli;
    private bool m_CallMethod;

    protected override void OnWake() => m_Heli = Object.Get<Heli>();

    protected override void OnStart() => m_CallMethod = false;

    protected override TaskResult OnTick()
    {
        if (FlayHeight is null || m_Heli is not { } heli)
            return TaskResult.Failure;
        if (!m_CallMethod)
        {
            m_CallMethod = true;
            var begins = up.Value
                ? heli.Up(speed.Value, TimeStopStartRotor.Value, FlayHeight.Value, arriveDistance.Value)
                : heli.Down(speed.Value, TimeStopStartRotor.Value, IdleSpeedRotor.Value, arriveDistance.Value);
            if (!begins)
                return TaskResult.Failure;
        }
        return heli.inUpDown ? TaskResult.Running : TaskResult.Success;
    }
}
