using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Items;

/// <summary>The pieces of a broken crate, which are put together again for its next use.</summary>
public sealed partial class PeakupCrate
{
    /// <summary>The share of an explosion's force that acts on a piece.</summary>
    private const float k_PieceForce = 0.005f;

    /// <summary>The impulse in kg·m/s with which the pieces fly apart, however the crate was broken.</summary>
    private const float k_Burst = 30;

    /// <summary>Metres from the middle of the burst at which its impulse ends.</summary>
    private const float k_BurstRadius = 3;

    private (Body Body, Vector3 Position, Quaternion Rotation)[]? m_pieces;

    /// <summary>The parent of the pieces. Each piece has a body of its own.</summary>
    public SceneObject? m_CrateDestroyed { get; set; }

    private void MakeWhole()
    {
        m_Crate?.Active = true;
        m_CrateDestroyed?.Active = false;
        m_pieces ??= [.. (m_CrateDestroyed?.GetAllInTree<Body>(includeInactive: true) ?? [])
            .Select(static body => (body, body.Object.LocalPosition, body.Object.LocalRotation))];
        foreach (var (body, position, rotation) in m_pieces)
        {
            body.Object.LocalPosition = position;
            body.Object.LocalRotation = rotation;
            body.Sleep();
        }
    }

    /// <summary>Makes the pieces fly apart. They would stand like a whole crate otherwise.</summary>
    private void Burst()
    {
        foreach (var (body, _, _) in m_pieces ?? [])
            body.Blast(k_Burst, Position + Object.Up * 0.3f, k_BurstRadius);
    }

    private void PushPieces(float force, Vector3 from, float radius)
    {
        foreach (var (body, _, _) in m_pieces ?? [])
            body.Blast(force * k_PieceForce, from, radius);
    }
}
