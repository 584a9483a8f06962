using System.Text.Json.Serialization;
using Ironvale.Engine.Graphics;

namespace Ironvale.Profile;

/// <summary>The definition of an achievement.</summary>
public class GameAchievementBase
{
    public string ID { get; set; } = "";

    /// <summary>The English description, which statistics use.</summary>
    public string DefaultDescription { get; set; } = "";

    /// <summary>The number of steps to the achievement; 1 if a single event reaches it.</summary>
    public int TotalSteps { get; set; }

    public Texture? texture { get; set; }

    /// <summary>
    /// What the achievement is given for. If it is null, the game can't award the achievement, and lists it only for players who
    /// have progress with it.
    /// </summary>
    [JsonIgnore] public Deed? Deed { get; set; }

    public string localizedDescriptin => Strings.GetValue("achievement." + ID);
}
