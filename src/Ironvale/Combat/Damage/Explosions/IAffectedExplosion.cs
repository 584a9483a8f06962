namespace Ironvale.Combat.Damage;

/// <summary>What decides itself how explosions push it.</summary>
public interface IAffectedExplosion
{
    /// <param name="pForce">An impulse in kg·m/s at the centre, nothing at the radius.</param>
    /// <param name="pPosition">The centre.</param>
    /// <param name="pRadius">Metres.</param>
    void AddExplosionForce(float pForce, Vector3 pPosition, float pRadius);
}
