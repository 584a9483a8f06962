using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Damage;

/// <summary>A zone around an explosive that sets it off.</summary>
/// <param name="m_Collider">A trigger on or below the explosive.</param>
/// <param name="m_DelayExplosion">Seconds that it counts down; 0 for at once.</param>
/// <param name="m_MaskLayer">The layers of those whom it notices.</param>
public record struct DetectAreas(Collider m_Collider, float m_DelayExplosion, int m_MaskLayer);
