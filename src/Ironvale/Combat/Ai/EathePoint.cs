namespace Ironvale.Combat.Ai;

/// <summary>Moves the unit to half a metre before its goal, such as to eat or work there.</summary>
public sealed class EathePoint : KvoSeek
{
    private const float k_ArmLength = 0.5f;

    protected override Vector3 FindTarget()
    {
        var target = base.FindTarget();
        var way = target - Object.Position;
        return way == Vector3.Zero ? target : target - Vector3.Normalize(way) * k_ArmLength;
    }
}
