using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>The doctor's lorry drives home around the lake, and ambushes wait on the road.</summary>
public sealed class ThinIce : Frostmere.Frostmere
{
    public static readonly Template Rules = LevelRules.Make("ThinIceRules", lives: 3, static () =>
    [
        new Escort { reward = LevelRules.Coins(450) },
        new NpcKillLimit { m_KillsForSuccess = 8, reward = LevelRules.Coins(180) },
        new NoPowerUp { reward = LevelRules.Coins(180) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(FrostLand.Land.On(-36, -22), 20)];

    protected override void PlaceUnits()
    {
        var land = FrostLand.Land;
        new Convoy((-14, -52), (-24, -32), (-35, -14), (-36, 6), (-32, 24), (-20, 38), (-14, 53))
        {
            Speed = 2.2f,
            Health = 700,
            IsOurs = true,
        }
            .Place(land);
        new Goal(-14, 53) { IsMarked = false }.Place(land);
        new Guard("armorcar", -33, 16, 180) { Health = 0.5f }.Place(land);
        new Guard("boar", -19, 44, 200) { Health = 0.5f }.Place(land);
        new Guard("hornet", -54, 25, 90) { Hunts = true, After = 25 }.Place(land);
        Company.Place(
            new Squad(SoldierType.Terrorist, 4, land.On(-43, -2)) { Area = new Rect(-54, -12, 24, 22) },
            new Squad(SoldierType.Terrorist, 5, land.On(-30, 32)) { Area = new Rect(-42, 20, 26, 24) });
    }
}
