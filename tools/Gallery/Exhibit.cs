using System.Text.RegularExpressions;

namespace Ironvale.Gallery;

/// <summary>
/// A model, effect, panel or battle to look at. The program finds every class that derives from this one; its name on the command
/// line is the class's in small letters with dashes: LitScene becomes lit-scene.
/// </summary>
public abstract partial class Exhibit
{
    public virtual string Name => NameOf(GetType().Name);

    /// <summary>A short description of the picture.</summary>
    public abstract string About { get; }

    /// <summary>The seconds of game time that pass before the picture is taken.</summary>
    public virtual float SecondsBeforePicture => 1;

    /// <summary>Places the exhibit's objects in an empty world.</summary>
    public abstract void Show();

    protected static string NameOf(string type) => WordStart().Replace(type, "-$0").ToLowerInvariant();

    [GeneratedRegex("(?<!^)[A-Z]")]
    private static partial Regex WordStart();
}
