using System.Text.RegularExpressions;

namespace Ironvale.Gallery;

/// <summary>
/// Something worth looking at. Any class derived from this one is found by itself; its name on the command line
/// is the class's in small letters with dashes: LitScene becomes lit-scene.
/// </summary>
public abstract partial class Exhibit
{
    public string Name => WordStart().Replace(GetType().Name, "-$0").ToLowerInvariant();

    /// <summary>What one sees, in a few words.</summary>
    public abstract string About { get; }

    /// <summary>Seconds of game time that pass before its picture is taken.</summary>
    public virtual float SecondsBeforePicture => 1;

    /// <summary>Puts its objects, a camera among them, into an empty world.</summary>
    public abstract void Show();

    [GeneratedRegex("(?<!^)[A-Z]")]
    private static partial Regex WordStart();
}
