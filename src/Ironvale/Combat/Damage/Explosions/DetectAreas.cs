using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Damage;

/// <summary>A zone around an explosive that sets it off when an object enters.</summary>
/// <param name="m_Collider">The zone: a trigger on the explosive or on one of its child objects.</param>
/// <param name="m_DelayExplosion">Seconds until the explosion; 0 for an immediate one.</param>
/// <param name="m_MaskLayer">The layers of objects that set it off.</param>
public record struct DetectAreas(Collider m_Collider, float m_DelayExplosion, int m_MaskLayer);
