namespace Ironvale.Profile
{
    internal static class TempItems
    {
        extension(PlayerDataManager m)
        {
            public void AddRoundCurrency(string id, int n) { }
            public void RemoveRoundCurrency(string id, int n) { }
            public void ReportAchievement(string id, string achievement, bool silent) { }
        }
    }
}
namespace Ironvale.Match
{
    internal static class TempItems
    {
        extension(TankManager m) { public Ironvale.Combat.Damage.Health? m_Health => m.m_Instance.Get<Ironvale.Combat.Damage.Health>(); }
    }
}
namespace Ironvale.Combat.Damage
{
    internal static class TempItems
    {
        extension(Explosion e) { public void OnTouchBegan(Ironvale.Engine.Physics.Touch touch) { } }
    }
}
