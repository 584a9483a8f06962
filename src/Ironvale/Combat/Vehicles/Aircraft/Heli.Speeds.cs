namespace Ironvale.Combat.Vehicles;

/// <summary>
/// The helicopter's present speed, and the speeds at which it is to fly and turn. The latter are also variables of its behaviour
/// tree.
/// </summary>
public sealed partial class Heli
{
    private Vector3 m_CurrentSpeed;
    private Vector3 m_LastPosition;

    public Vector3 currentSpeed => m_CurrentSpeed;

    public float addOnSpeed
    {
        get;
        set
        {
            field = value;
            speed = speed;
            turnSpeed = turnSpeed;
            turretSpeed = turretSpeed;
        }
    }

    public float speed { get; set => Tell(GameConsts.c_Behavior_Speed, field = value); }

    public float turnSpeed { get; set => Tell(GameConsts.c_Behavior_TurnSpeed, field = value); }

    public float turretSpeed { get; set => Tell(GameConsts.c_Behavior_TurretSpeed, field = value); }

    private void Tell(string variable, float value) => behaviorTree?.Offer(variable, value * (1 + addOnSpeed));

    /// <summary>Takes over the speeds that the behaviour tree defines.</summary>
    private void TakeSpeeds()
    {
        speed = Told(GameConsts.c_Behavior_Speed, speed);
        turnSpeed = Told(GameConsts.c_Behavior_TurnSpeed, turnSpeed);
        turretSpeed = Told(GameConsts.c_Behavior_TurretSpeed, turretSpeed);
    }

    private float Told(string variable, float usual) =>
        behaviorTree is { } tree && tree.Declares(variable) ? tree.Get<float>(variable) : usual;
}
