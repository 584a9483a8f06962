namespace Ironvale.EndToEnd.Battle;

/// <summary>A test that needs a virtual display and synthetic keys, which only some machines have.</summary>
public sealed class DisplayFactAttribute : FactAttribute
{
    public DisplayFactAttribute()
    {
        var places = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
        if (!new[] { "Xvfb", "xdotool" }.All(tool => places.Any(place => File.Exists(Path.Combine(place, tool)))))
            Skip = "It needs Xvfb and xdotool.";
    }
}
