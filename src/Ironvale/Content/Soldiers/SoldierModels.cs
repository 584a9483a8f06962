namespace Ironvale.Content.Soldiers;

/// <summary>The render models of all soldiers.</summary>
public static class SoldierModels
{
    /// <summary>All models. The soldiers' definitions and network messages refer to each by its index in this list.</summary>
    public static readonly IReadOnlyList<Template> All =
    [
        Terrorists.Raider,
        Terrorists.Looter,
        Terrorists.Gunslinger,
        Terrorists.Bomber,
        Military.Private,
        Military.Sergeant,
        Military.Engineer,
        Military.Recruit,
        GreenMilitary.Radioman,
        GreenMilitary.Paratroop,
        GreenMilitary.Guard,
        GreenMilitary.Corporal,
        GreenMilitary.Scout,
        GreenMilitary.Captain,
        Zombies.Shambler,
        Zombies.Cook,
        Zombies.Gentleman,
        Zombies.Sleepwalker,
        Revellers.FlagWaver,
        Revellers.Skeleton,
        Revellers.King,
        Revellers.Jester,
        Revellers.Fan,
        Police.Constable,
        Police.RiotCop,
        Police.AirportCop,
        Military.Porter,
        Police.Pilot,
    ];
}
