using System.Reflection;

namespace Ironvale.Engine.UI;

/// <summary>Characters that show an icon in any text.</summary>
public static class Icons
{
    public const string Play = "\uf04b", Pause = "\uf04c", Power = "\uf011", Home = "\uf015", Gear = "\uf013", Menu = "\uf0c9";
    public const string Check =
        "\uf00c", Close = "\uf00d", Plus = "\uf067", Minus = "\uf068", Search = "\uf002", Pen = "\uf304", Trash = "\uf1f8";
    public const string Left = "\uf053", Right = "\uf054", Up = "\uf077", Down = "\uf078", Back = "\uf060", Repeat = "\uf2f1";
    public const string Info =
        "\uf05a", Warning = "\uf071", Question = "\uf059", Lock = "\uf023", Unlock = "\uf09c", Eye = "\uf06e", Clock = "\uf017";
    public const string Coins =
        "\uf51e", Gem =
            "\uf3a5", Gift = "\uf06b", Box = "\uf466", Star = "\uf005", Trophy = "\uf091", Medal = "\uf5a2", Film = "\uf008";
    public const string Crosshairs =
        "\uf05b", Shield =
            "\uf3ed", Bolt = "\uf0e7", Bomb = "\uf1e2", Fire = "\uf06d", Heart = "\uf004", Skull = "\uf54c", Gauge = "\uf625";
    public const string Wrench = "\uf0ad", Brush = "\uf55d", Map = "\uf279", Flag = "\uf024", Robot = "\uf544", Radar = "\uf7c0";
    public const string User =
        "\uf007", Users =
            "\uf0c0", Globe = "\uf0ac", Network = "\uf6ff", Signal = "\uf012", News = "\uf1ea", Bell = "\uf0f3", Link = "\uf0c1";
    public const string Volume =
        "\uf028", Mute =
            "\uf6a9", Music =
                "\uf001", Gamepad = "\uf11b", Keyboard = "\uf11c", Mouse = "\uf8cc", Hand = "\uf25a", Screen = "\uf108";
    public const string Rocket =
        "\uf135", Satellite =
            "\uf7bf", Magnet = "\uf076", Helicopter = "\uf533", Jet = "\uf0fb", Explosion = "\ue4e9", Burst = "\ue4dc";
    public const string Gears =
        "\uf085", SpeedGauge =
            "\uf625", Truck = "\uf0d1", Tower = "\ue586", Mine = "\ue51b", Gun = "\ue19b", Soldier = "\ue54b", OilCan = "\uf613";
    public const string Crown =
        "\uf521", Award =
            "\uf559", Handshake =
                "\uf2b5", Hammer = "\uf6e3", Ghost = "\uf6e2", Route = "\uf4d7", Grow = "\uf31e", Bullseye = "\uf140";

    private static readonly Dictionary<string, string> ByName = typeof(Icons).GetFields(BindingFlags.Public | BindingFlags.Static)
        .ToDictionary(static field => field.Name, static field => (string)field.GetRawConstantValue()!);

    public static IReadOnlyCollection<string> Names => ByName.Keys;

    /// <summary>The icon that a file names, or null.</summary>
    public static string? Find(string name) => ByName.GetValueOrDefault(name);
}
