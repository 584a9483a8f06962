using Ironvale.Content.Equipment;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Over the canal, past the guns and into the casting yard, where the one sits who started it all.</summary>
public sealed class TheWorks : Emberworks.Emberworks
{
    public static readonly Template Rules = LevelRules.Make("TheWorksRules", lives: 3, static () =>
    [
        new KillBos { m_KillsForSuccess = 1, reward = LevelRules.Coins(800) },
        new DontDie { m_MaxDie = 2, reward = LevelRules.Coins(300) },
        new TimedFailure { m_Timer = 240, reward = LevelRules.Coins(300) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(EmberLand.Land.On(54, 56), 220)];

    protected override void PlaceUnits()
    {
        var land = EmberLand.Land;
        new Guard("mammoth", 20, -34, 20) { IsBoss = true, Health = 0.85f, Sight = 34, Colour = 0x5B3F8C }.Place(land);
        new Emplacement(RocketLauncher.Small, (24, -12, 20), (42, -16, 30)).Place(land);
        new Guard("armorcar", 22, 20, 30) { Health = 0.4f, IsTarget = false }.Place(land);
        new Guard("boar", 46, -6, 20) { Health = 0.4f, IsTarget = false }.Place(land);
        new Guard("porcupine", 8, -30, 60) { Health = 0.4f, IsTarget = false }.Place(land);
        Company.Place(
            new Squad(SoldierType.Terrorist, 3, land.On(30, 28)) { Area = new Rect(16, 16, 26, 22) },
            new Squad(SoldierType.Terrorist, 3, land.On(30, -26)) { Area = new Rect(6, -44, 30, 24) });
    }
}
