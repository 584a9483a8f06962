namespace Ironvale.Combat.Damage;

/// <summary>An object that decides itself how explosions push it.</summary>
public interface IAffectedExplosion
{
    /// <param name="pForce">The impulse in kg·m/s at the centre; it falls to 0 at the radius.</param>
    /// <param name="pPosition">The centre of the explosion.</param>
    /// <param name="pRadius">The radius in metres.</param>
    void AddExplosionForce(float pForce, Vector3 pPosition, float pRadius);
}
