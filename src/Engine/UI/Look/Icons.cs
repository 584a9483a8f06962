/*
 * Maps icon names to single characters that a font draws as pictures. Code uses the constants
 * directly, while Find looks up a name known only at run time in a dictionary, which reflection
 * fills once from the constants themselves. A new constant can therefore be found without further
 * registration, and a renamed one is no longer found under its old name.
 */
using System.Reflection;

namespace Ironvale.Engine.UI;

/// <summary>Characters that are shown as icons. They can be part of any text.</summary>
public static class Icons
{
    /// <summary>
    /// Each value is one UTF-16 character from Unicode's private use area, which has no standard
    /// meaning, so the font must supply the picture. IconTile reads only the first character of an
    /// icon, so a value that needs a surrogate pair wouldn't work there.
    /// </summary>
    public const string Play = "\uf04b";
    public const string Pause = "\uf04c";
    public const string Power = "\uf011";
    public const string Home = "\uf015";
    public const string Gear = "\uf013";
    public const string Menu = "\uf0c9";
    public const string Check = "\uf00c";
    public const string Close = "\uf00d";
    public const string Plus = "\uf067";
    public const string Pen = "\uf304";
    public const string Trash = "\uf1f8";
    public const string Left = "\uf053";
    public const string Right = "\uf054";
    public const string Up = "\uf077";
    public const string Down = "\uf078";
    public const string Back = "\uf060";
    public const string Repeat = "\uf2f1";
    public const string Info = "\uf05a";
    public const string Warning = "\uf071";
    public const string Lock = "\uf023";
    public const string Eye = "\uf06e";
    public const string Clock = "\uf017";
    public const string Coins = "\uf51e";
    public const string Gem = "\uf3a5";
    public const string Gift = "\uf06b";
    public const string Box = "\uf466";
    public const string Star = "\uf005";
    public const string Trophy = "\uf091";
    public const string Medal = "\uf5a2";
    public const string Film = "\uf008";
    public const string Crosshairs = "\uf05b";
    public const string Shield = "\uf3ed";
    public const string Bolt = "\uf0e7";
    public const string Bomb = "\uf1e2";
    public const string Fire = "\uf06d";
    public const string Heart = "\uf004";
    public const string Skull = "\uf54c";
    public const string Gauge = "\uf625";
    public const string Wrench = "\uf0ad";
    public const string Brush = "\uf55d";
    public const string Map = "\uf279";
    public const string Flag = "\uf024";
    public const string Binoculars = "\uf1e5";
    public const string User = "\uf007";
    public const string Users = "\uf0c0";
    public const string Globe = "\uf0ac";
    public const string Network = "\uf6ff";
    public const string News = "\uf1ea";
    public const string Bell = "\uf0f3";
    public const string Link = "\uf0c1";
    public const string Volume = "\uf028";
    public const string Music = "\uf001";
    public const string Mouse = "\uf8cc";
    public const string Gamepad = "\uf11b";
    public const string Hand = "\uf25a";
    public const string Screen = "\uf108";
    public const string Rocket = "\uf135";
    public const string Satellite = "\uf7bf";
    public const string Magnet = "\uf076";
    public const string Helicopter = "\uf533";
    public const string Jet = "\uf0fb";
    public const string Explosion = "\ue4e9";
    public const string Burst = "\ue4dc";
    public const string Gears = "\uf085";
    public const string Truck = "\uf0d1";
    public const string Mine = "\ue51b";
    public const string Gun = "\ue19b";
    public const string Soldier = "\ue54b";
    public const string OilCan = "\uf613";
    public const string Crown = "\uf521";
    public const string Handshake = "\uf2b5";
    public const string Ghost = "\uf6e2";
    public const string Bullseye = "\uf140";

    /// <summary>
    /// Only public fields are read, which leaves out this dictionary itself. GetRawConstantValue
    /// works for constants only: a public static readonly field here would make it throw while the
    /// class is initialized, and Find would fail. Names can't collide, because a class can't
    /// declare two fields with the same name. The lookup is case-sensitive, so "Play" gives the
    /// icon and "play" gives null.
    /// </summary>
    private static readonly Dictionary<string, string> ByName = typeof(Icons).GetFields(BindingFlags.Public | BindingFlags.Static)
        .ToDictionary(static field => field.Name, static field => (string)field.GetRawConstantValue()!);

    /// <summary>The icon with this name, or null. Used by the JSON files in the folder "Content".</summary>
    public static string? Find(string name) => ByName.GetValueOrDefault(name);
}
