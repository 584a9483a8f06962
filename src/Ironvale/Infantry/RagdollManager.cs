using Ironvale.Net;

namespace Ironvale.Infantry;

/// <summary>Lets a soldier's body fall as it is pushed, and brings it back onto its feet.</summary>
public sealed partial class RagdollManager : KvoNetworkBehaviour
{
    /// <param name="pExplosionForce">An impulse in kg·m/s at the centre, nothing at the radius.</param>
    /// <param name="pPosition">The centre.</param>
    /// <param name="pRadius">Metres.</param>
    /// <param name="pResetRagdoll">Whether the soldier gets up again.</param>
    /// <param name="pMaxTimeEfet">After so many seconds at the latest.</param>
    public void AddExplosionForce(
        float pExplosionForce, Vector3 pPosition, float pRadius, bool pResetRagdoll, float pMaxTimeEfet) =>
        throw new NotImplementedException();
}
