/*
 * Sets up an escort level on the Frostmere map. PlaceUnits sends a friendly convoy along Road and
 * puts enemy vehicles and squads near its way. They are there from the beginning, because the
 * single stage gets no units of its own.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>The player has to protect the doctor's lorry, which drives home around the lake past several ambushes.</summary>
public sealed class ThinIce : Frostmere.Frostmere
{
    /// <summary>
    /// Three vehicles and nine soldiers are placed below, so 8 kills leave four enemies to spare.
    /// </summary>
    public static readonly Template Rules = LevelRules.Make("ThinIceRules", static () =>
    [
        new Escort { reward = LevelRules.Coins(150) },
        new NpcKillLimit { m_KillsForSuccess = 8, reward = LevelRules.Coins(330) },
        new NoPowerUp { reward = LevelRules.Coins(330) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(FrostLand.Land.On(32, -56), 290)];

    /// <summary>
    /// The stage is placed at the first point, and Opening and Goal at the last, (-14, 53). Move
    /// them together.
    /// </summary>
    private static readonly (float X, float Z)[] Road =
        [(26, -53), (6, -53), (-14, -50), (-24, -32), (-35, -14), (-36, 6), (-32, 24), (-20, 38), (-14, 53)];

    protected override void PlaceUnits()
    {
        var land = FrostLand.Land;
        new Convoy(Road)
        {
            Speed = 2.4f,
            Haste = 4.5f,
            Health = 6000,
            IsOurs = true,
            Needs = 26,
        }
            .Place(land);
        Stage.Place(land.On(26, -53), "Stage.DoctorsLorry", new Escort());
        Opening.At(land.On(-14, 53));
        new Goal(-14, 53) { IsMarked = false }.Place(land);
        new Guard("armorcar", -4, -44, 110) { Health = 0.1f, Pace = 0.5f, Role = Role.Helper }.Place(land);
        new Guard("boar", -33, 14, 180) { Health = 0.1f, Pace = 0.5f, Role = Role.Helper }.Place(land);
        new Guard("armorcar", -20.5f, 45.5f, 200) { Health = 0.1f, Pace = 0.5f, Role = Role.Helper }.Place(land);
        // Each area encloses a part of Road. The first spans x from -42 to -18 and z from -46 to
        // -28, around the point (-24, -32).
        Company.Place(
            new Squad(SoldierType.Terrorist, 2, land.On(-30, -38)) { Area = new Rect(-42, -46, 24, 18) },
            new Squad(SoldierType.Terrorist, 3, land.On(-43, -2)) { Area = new Rect(-54, -12, 24, 22) },
            new Squad(SoldierType.Terrorist, 4, land.On(-30, 32)) { Area = new Rect(-42, 20, 26, 24) });
    }
}
