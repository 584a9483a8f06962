/*
 * Looks up the Health component of a TankManager's m_Instance at each read.
 */
namespace Ironvale.Match
{
    internal static class TempItems
    {
        extension(TankManager m) { public Ironvale.Combat.Damage.Health? m_Health => m.m_Instance.Get<Ironvale.Combat.Damage.Health>(); }
    }
}
