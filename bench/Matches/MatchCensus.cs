/*
 * Gathers figures on matches while they run and prints them as tables. For each match the caller
 * uses Begin, then Watch after each frame, then End. Begin attaches handlers to the tanks through
 * Follow, so shots, hits and deaths are counted as they happen, while Watch samples positions and
 * states about once a second. Figures of one match go into its MatchRecord and the dictionaries
 * that Begin clears; those of vehicles, causes and places add up over all matches. Add merges
 * another census into this one, and Print reports on everything gathered.
 */
using System.Numerics;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Objects;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Profile;

namespace Ironvale.Bench.Matches;

/// <summary>Collects statistics of matches that are played one after the other.</summary>
internal sealed class MatchCensus
{
    // A bot that moves fewer metres in a second stands still.
    private const float StandingStill = 0.5f;

    // The seconds in one place after which a bot counts as stuck.
    private const int Stuck = 12;

    // The seconds of a match that a tank may spend where no enemy can reach it or be reached.
    private const int Lonely = 10;

    // The seconds within which half of the matches in which nobody returns should end.
    private const int Long = 300;

    /// <summary>
    /// Where each bot was at the last look. A bot without an entry hasn't been looked at in this
    /// match.
    /// </summary>
    private readonly Dictionary<TankManager, Vector3> places = [];
    /// <summary>
    /// The seconds that each bot has now stood still without a break.
    /// </summary>
    private readonly Dictionary<TankManager, int> still = [];
    /// <summary>
    /// The seconds of the whole match, with or without breaks, and for the player's tank as well as
    /// for bots.
    /// </summary>
    private readonly Dictionary<TankManager, int> outOfReach = [];
    private readonly Dictionary<TankManager, int> botsKills = [];
    /// <summary>
    /// Set by Begin, which must therefore run before the other methods that record a match.
    /// </summary>
    private MatchRecord match = null!;
    // The seconds for which the player has been out of the round.
    private int watched;

    private double lookedAt;

    public List<MatchRecord> Matches { get; init; } = [];

    /// <summary>The results of bots with each kind of vehicle, by the vehicle's id.</summary>
    public Dictionary<string, VehicleRecord> Vehicles { get; init; } = [];

    /// <summary>How many tanks were destroyed by each cause, on all maps.</summary>
    public Dictionary<string, int> Causes { get; init; } = [];

    /// <summary>The number of components in the lobby, the scene of the menus, after each match. It must not grow.</summary>
    public List<int> Remains { get; init; } = [];

    /// <summary>The places where bots stood for long.</summary>
    public List<string> StuckPlaces { get; init; } = [];

    /// <summary>The places where tanks were when no enemy could reach them or be reached.</summary>
    public List<string> LonelyPlaces { get; init; } = [];

    /// <summary>Begins the record of a match. Call it when the tanks may move.</summary>
    public void Begin()
    {
        match = new MatchRecord(GameSettings.Instance!.mode!.Id, GameSettings.Instance.map!.sceneName, Clock.GameTime);
        // The record joins the list unfinished, and End fills in the rest.
        Matches.Add(match);
        places.Clear();
        outOfReach.Clear();
        still.Clear();
        botsKills.Clear();
        lookedAt = Clock.GameTime;
        // Starting from the negative balance lets End add the new one to get the difference: 500
        // coins before and 620 after give -500 + 620 = 120. Wear runs the other way, since
        // durability falls: 100 before and 92 after give 8.
        match.Coins = -Player.Currency;
        match.Points = -Player.Score;
        match.Wear = Durability;
        foreach (var tank in GameManager.s_Tanks)
            Follow(tank);
    }

    /// <summary>Adds to the record of the match once a second. Call it after each frame.</summary>
    public void Watch()
    {
        if (!Clock.HasPassed(lookedAt, 1))
            return;
        // Set even if the match isn't being played, so a pause isn't made up for later. Each look
        // counts as one second.
        lookedAt = Clock.GameTime;
        if (GameManager.Instance is not { state: GameState.Playing })
            return;
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank.IsAlive && !Contact.IsPossible(tank))
                NoteLonely(tank);
            if (!tank.m_IsBot)
            {
                match.Alive += tank.IsAlive ? 1 : 0;
                match.Watching += tank.IsAlive ? 0 : 1;
                // Starts again at 0 as soon as the player is alive, so the record keeps the
                // longest single wait and not the sum.
                watched = tank.IsAlive ? 0 : watched + 1;
                match.LongestWatch = Math.Max(match.LongestWatch, watched);
                continue;
            }
            var place = tank.m_Instance.Position;
            // A bot is judged only if it is alive, may move and has an earlier place to compare
            // with, so its first look only stores the place.
            if (tank is { IsAlive: true, m_enabledMoviment: true } && places.TryGetValue(tank, out var last))
            {
                match.BotSeconds++;
                Judge(tank, place, Vector3.Distance(place, last) < StandingStill);
            }
            // Stored for dead and waiting bots too, so that a comparison spans just one look.
            places[tank] = place;
        }
    }

    /// <summary>
    /// Completes the record of a match. Call it when the match is over and the player has received its coins and points.
    /// </summary>
    public void End()
    {
        match.Seconds = Clock.GameTime - match.Start;
        match.Coins += Player.Currency;
        match.Points += Player.Score;
        match.Wear -= Durability;
        // The sign turns into 1 for a bot with more kills than the player, 0.5 for as many and 0
        // for fewer. If the player has 3 kills and the bots have 5, 3, 1 and 1, the result is 1.5
        // / 4 = 0.375. There must be at least one bot, since Average throws on an empty sequence.
        match.Ahead = botsKills.Values.Average(kills => MathF.Sign(kills - match.Kills) / 2f + 0.5f);
    }

    /// <summary>
    /// Needs at least one match and one entry in Remains, which the caller fills, because Min and
    /// Max throw on empty lists.
    /// </summary>
    public void Print()
    {
        Console.WriteLine(
            $"  {"mode",-16} {"map",-14} matches  seconds        still  team kills  player: kills deaths  bots ahead   life  coins"
            + "  wear  points");
        foreach (var group in Matches.GroupBy(static one => (one.Mode, one.Map)))
            Print(group.Key.Mode, group.Key.Map, [.. group]);
        Print("all", "", Matches);
        Console.WriteLine();
        Console.WriteLine($"  {"vehicle",-12} battles  kills  deaths  kills/death  shots  hits/shot  damage/battle");
        foreach (var (name, one) in Vehicles.OrderByDescending(static pair => pair.Value.KillsPerDeath))
            Console.WriteLine(
                $"  {name,-12} {one.Battles,7} {one.Kills,6} {one.Deaths,7} {one.KillsPerDeath,12:0.00} {one.Shots,6}"
                + $" {one.HitsPerShot,10:0.00} {one.Damage / one.Battles,14:0}");
        Console.WriteLine();
        // The base for the shares below. It is 0 only if there are no causes, and then the loop
        // doesn't divide by it.
        var deaths = Causes.Values.Sum();
        foreach (var (cause, count) in Causes.OrderByDescending(static pair => pair.Value))
            Console.WriteLine($"  {100.0 * count / deaths,5:0.0}% of {deaths} deaths by {cause}");
        Console.WriteLine();
        Console.WriteLine($"  After each match {Remains.Min()} to {Remains.Max()} components were left in the lobby.");
        Console.WriteLine($"  Bots stood in one place for {Stuck} seconds {StuckPlaces.Count} times:");
        foreach (var place in StuckPlaces.Order())
            Console.WriteLine($"  {place}");
        Console.WriteLine(
            $"  At most {Matches.Max(static one => one.OutOfReach)} seconds of a match were spent by one tank where no enemy could"
            + $" reach it or be reached; {LonelyPlaces.Count} times it was {Lonely} seconds:");
        foreach (var place in LonelyPlaces.Order())
            Console.WriteLine($"  {place}");
        // The middle value is the element at half the count in sorted order, so of 4 matches it is
        // the third. The share of watching is taken from the sums, which gives long matches more
        // weight.
        if (Matches.FindAll(static one => one.Mode == nameof(LastManStanding)) is { Count: > 0 } last)
            Console.WriteLine(
                $"  Last man standing: {last.Count(static one => one.Seconds <= Long)} of {last.Count} matches ended within"
                + $" {Long / 60} minutes, half of them within {last.Select(static one => one.Seconds).Order().ElementAt(last.Count / 2):0}"
                + $" s. The player watched {100.0 * last.Sum(static one => one.Watching) / last.Sum(static one => one.Seconds):0}% of the time, at"
                + $" most {last.Max(static one => one.LongestWatch)} s at once; in half of the matches at most"
                + $" {last.Select(static one => one.LongestWatch).Order().ElementAt(last.Count / 2)} s.");
    }

    /// <summary>
    /// Only finished results are merged, not the state of a running match, so the other census
    /// should have ended its match. A vehicle that is new here keeps the other census's record
    /// object, which both then share.
    /// </summary>
    public void Add(MatchCensus other)
    {
        Matches.AddRange(other.Matches);
        StuckPlaces.AddRange(other.StuckPlaces);
        LonelyPlaces.AddRange(other.LonelyPlaces);
        Remains.AddRange(other.Remains);
        foreach (var (cause, count) in other.Causes)
            Causes[cause] = Causes.GetValueOrDefault(cause) + count;
        foreach (var (id, record) in other.Vehicles)
            Vehicles[id] = Vehicles.TryGetValue(id, out var known) ? known + record : record;
    }

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <summary>
    /// Reads the vehicle selected at the time. The same one must be selected at Begin and at End,
    /// or the wear would compare two vehicles.
    /// </summary>
    private static float Durability => Player.SelectedDurabilit(Player.SelectedTank);

    private static void Print(string mode, string map, List<MatchRecord> matches)
    {
        var shortest = matches.Min(static one => one.Seconds);
        var longest = matches.Max(static one => one.Seconds);
        var seconds = $"{matches.Average(static one => one.Seconds),4:0} ({shortest:0} to {longest:0})";
        // The padding applies to this first string alone and keeps the later columns aligned,
        // however wide the range of seconds is.
        Console.WriteLine(
            $"  {mode,-16} {map,-14} {matches.Count,7}  {seconds}".PadRight(57)
            + $"{100.0 * matches.Sum(static one => one.StillSeconds) / matches.Sum(static one => one.BotSeconds),4:0.0}%"
            + $"{matches.Sum(static one => one.TeamKills),11}"
            + $"{matches.Average(static one => one.Kills),15:0.0}{matches.Average(static one => one.Deaths),7:0.0}"
            + $"{100 * matches.Average(static one => one.Ahead),11:0}%"
            + $"{matches.Sum(static one => one.Alive) / MathF.Max(1, matches.Sum(static one => one.Deaths)),5:0} s"
            + $"{matches.Average(static one => one.Coins),7:0}{matches.Average(static one => one.Wear),6:0}"
            + $"{matches.Average(static one => one.Points),8:0}");
    }

    private void Follow(TankManager tank)
    {
        var own = tank.m_IsBot ? RecordOf(tank) : null;
        if (own is not null)
        {
            own.Battles++;
            // Note raises this number without checking for an entry, and End has to average over
            // bots without kills too.
            botsKills[tank] = 0;
        }
        // The handlers stay on the tank after the match. Comparing this record with the current
        // one makes those for damage and death ignore what happens once the next match has begun.
        var count = match;
        var gun = tank.m_Shooting!;
        // Assigned and not added, so following a tank again doesn't count its shots twice. The
        // answer is given for the player's tank too, although its shots aren't counted.
        gun.OnFire = (_, answer) =>
        {
            if (own is not null)
                own.Shots++;
            answer(true);
        };
        tank.m_Health!.onTakeDamage += (amount, enemy, weapon) =>
        {
            // Counts only hits that a bot makes with its tank's own gun. Damage from other weapons
            // or from something that isn't a tank is left out.
            if (count != match || GameManager.FindTankByInstance(enemy) is not { m_IsBot: true } attacker
                || weapon != attacker.m_Shooting!.weapon)
                return;
            RecordOf(attacker).Hits++;
            // One hit adds at most 200, so a hit of 350 counts as 200.
            RecordOf(attacker).Damage += MathF.Min(amount, 200);
        };
        tank.m_Health.onDeath += (killer, weapon) =>
        {
            if (count == match)
                Note(tank, killer, weapon);
        };
    }

    private void Note(TankManager victim, uint killerId, Weapon weapon)
    {
        // The killer may be gone or be something other than a tank. The cause then names the
        // object's template, or "nobody" if there is none.
        var by = NetObject.Find(killerId)?.Object;
        var killer = GameManager.FindTankByInstance(by);
        var cause = killer is null
            ? $"{by?.Template?.Name ?? "nobody"}'s {weapon}"
            : killer == victim ? $"its own {weapon}"
            : weapon == killer.m_Shooting!.weapon ? "a tank's gun" : $"a tank's {weapon}";
        Causes[cause] = Causes.GetValueOrDefault(cause) + 1;
        if (victim.m_IsBot)
            RecordOf(victim).Deaths++;
        else
            match.Deaths++;
        // The death is counted by now, but destroying oneself is nobody's kill and so can't be a
        // team kill either.
        if (killer is null || killer == victim)
            return;
        if (killer.m_IsBot)
        {
            RecordOf(killer).Kills++;
            botsKills[killer]++;
        }
        else
        {
            match.Kills++;
        }
        // Colours are compared only in team deathmatch. A team kill has also been counted as a
        // kill above.
        if (GameManager.Instance!.rulesProcessor is TeamDeathmatch
            && killer.m_PlayerIdentity!.m_Color.Value == victim.m_PlayerIdentity!.m_Color.Value)
            match.TeamKills++;
    }

    private void NoteLonely(TankManager tank)
    {
        // Unlike the count in Judge, this one isn't reset when the tank is within reach again.
        var seconds = outOfReach[tank] = outOfReach.GetValueOrDefault(tank) + 1;
        match.OutOfReach = Math.Max(match.OutOfReach, seconds);
        // The total passes this value once, so a tank is listed at most once in a match, with its
        // place at that moment.
        if (seconds == Lonely)
            LonelyPlaces.Add($"{match.Map} {tank.m_Instance.Position:0}, {tank.m_LandVehicle!.vehicleID} in {match.Mode}");
    }

    private void Judge(TankManager bot, Vector3 place, bool stands)
    {
        match.StillSeconds += stands ? 1 : 0;
        // Any look at which the bot has moved far enough ends the count.
        still[bot] = stands ? still.GetValueOrDefault(bot) + 1 : 0;
        // Testing for equality lists a stay once, at its 12th second, and not again at the 13th. A
        // bot that moves and gets stuck again is listed again.
        if (still[bot] == Stuck)
            StuckPlaces.Add($"{match.Map} {place:0}, {bot.m_LandVehicle!.vehicleID} in {match.Mode}");
    }

    /// <summary>
    /// All bots with the same vehicle share one record, over all matches. It is created when first
    /// asked for.
    /// </summary>
    private VehicleRecord RecordOf(TankManager tank)
    {
        var id = tank.m_LandVehicle!.vehicleID;
        if (!Vehicles.TryGetValue(id, out var record))
            Vehicles[id] = record = new VehicleRecord();
        return record;
    }
}
