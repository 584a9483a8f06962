namespace Ironvale.Combat.Weapons;

/// <summary>Aims a gun at a target, charges it as far as the shot must carry, and fires.</summary>
public sealed partial class AutoFire : Component
{
    /// <summary>Seconds after which it gives a target up.</summary>
    public float m_maxSeekTimeTarget { get; set; } = 5;

    /// <summary>Degrees off the target at which it fires.</summary>
    public float m_minDifAngleToFire { get; set; } = 0.5f;

    /// <summary>How many degrees it can turn to either side; 180 for all around.</summary>
    public float m_maxRotation { get; set; } = 180;

    /// <summary>Its upright axis and its forward are those of aiming; the object itself, unless it mans another one's gun.</summary>
    [NotAuthored] public SceneObject m_BaseTransform { get; set; } = null!;

    public Vector3 target => throw new NotImplementedException();

    /// <summary>Whether it is busy with a target.</summary>
    public bool seekTarget => throw new NotImplementedException();

    public Shooting? shooting => throw new NotImplementedException();

    public bool CanFire => throw new NotImplementedException();

    public Weapon Weapon => throw new NotImplementedException();

    /// <summary>Shoots at where somebody is now. False when it isn't ready or can't reach that far.</summary>
    public bool Fire(SceneObject pTarget) => throw new NotImplementedException();

    public bool Fire(SceneObject pTarget, Func<Vector3, bool> pInRange) => throw new NotImplementedException();

    public bool Fire(Vector3 pTarget) => throw new NotImplementedException();

    public bool Fire(Vector3 pTarget, Func<Vector3, bool> pInRange) => throw new NotImplementedException();

    public void CancelAutoFire() => throw new NotImplementedException();

    /// <summary>The gun to aim; null gives the target up.</summary>
    public void SetShooting(Shooting? pShooting) => throw new NotImplementedException();
}
