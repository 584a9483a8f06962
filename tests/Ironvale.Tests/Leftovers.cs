using System.Collections;
using System.Reflection;
using Ironvale.Match;

namespace Ironvale.Tests;

/// <summary>
/// Counts what the game's classes and living components hold: entries of static collections and listeners of events. A match or
/// panel that forgets to clean up makes a number grow with each use.
/// </summary>
internal static class Leftovers
{
    private const BindingFlags All =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Collections that aren't counted: each keeps the result of one search until the next search replaces it.</summary>
    public static readonly string[] Searches =
    [
        "GameManager.s_inPlay", "CoinParty.Collectors", "CoinParty.s_Solids", "DrivableGround.Near", "Explosion.Reached",
        "FairPlay.Hull", "LandVehicle.s_Mines", "LineOfFire.s_Around", "Shooting.Met",
    ];

    private static readonly FieldInfo[] Statics = [.. typeof(GameManager).Assembly.GetTypes()
        .Where(static type => !type.ContainsGenericParameters && !type.Name.StartsWith('<'))
        .SelectMany(static type => type.GetFields(All))
        .Where(static field => field is { IsStatic: true, IsLiteral: false }
            && field.FieldType != typeof(string)
            && (field.FieldType.IsAssignableTo(typeof(IEnumerable)) || field.FieldType.IsAssignableTo(typeof(Delegate))))];

    private static readonly Dictionary<Type, FieldInfo[]> Events = [];

    /// <summary>Returns a line with a name and a number for each collection and event that isn't empty.</summary>
    public static List<string> Count()
    {
        var counts = new Dictionary<string, int>();
        foreach (var field in Statics)
            Add(field, null);
        foreach (var component in Scenes.FindAll<Component>(includeInactive: true))
        {
            foreach (var field in EventsOf(component.GetType()))
                Add(field, component);
        }
        return [.. counts.Where(static one => !Searches.Contains(one.Key)).Select(static one => $"{one.Key}: {one.Value}")];

        void Add(FieldInfo field, object? of)
        {
            var count = field.GetValue(of) switch
            {
                Delegate listeners => listeners.GetInvocationList().Length,
                IDictionary { Values: IEnumerable values } =>
                    values.Cast<object?>().Sum(static value => value is Delegate one ? one.GetInvocationList().Length : 1),
                IEnumerable collection => collection.Cast<object?>().Count(),
                _ => 0,
            };
            if (count > 0)
            {
                var name = $"{field.DeclaringType!.Name}.{field.Name}";
                counts[name] = counts.GetValueOrDefault(name) + count;
            }
        }
    }

    private static FieldInfo[] EventsOf(Type type)
    {
        if (Events.TryGetValue(type, out var known))
            return known;
        var fields = new List<FieldInfo>();
        for (var one = type; one is not null && one != typeof(Component); one = one.BaseType)
        {
            fields.AddRange(one.GetFields(All).Where(static field => !field.IsStatic
                && (field.FieldType.IsAssignableTo(typeof(Delegate))
                    || field.FieldType == typeof(Dictionary<string, Action<object?>?>))));
        }
        return Events[type] = [.. fields];
    }
}
