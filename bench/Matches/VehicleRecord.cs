namespace Ironvale.Bench.Matches;

/// <summary>The results of one kind of vehicle, driven by bots.</summary>
internal sealed class VehicleRecord
{
    public int Battles { get; set; }

    public int Kills { get; set; }

    public int Deaths { get; set; }

    public int Shots { get; set; }

    /// <summary>How often the shots have hit a tank. One shot can hit several tanks.</summary>
    public int Hits { get; set; }

    public float Damage { get; set; }

    public double KillsPerDeath => Kills / (double)Math.Max(Deaths, 1);

    public double HitsPerShot => Hits / (double)Math.Max(Shots, 1);

    public static VehicleRecord operator +(VehicleRecord a, VehicleRecord b) => new()
    {
        Battles = a.Battles + b.Battles,
        Kills = a.Kills + b.Kills,
        Deaths = a.Deaths + b.Deaths,
        Shots = a.Shots + b.Shots,
        Hits = a.Hits + b.Hits,
        Damage = a.Damage + b.Damage,
    };
}
