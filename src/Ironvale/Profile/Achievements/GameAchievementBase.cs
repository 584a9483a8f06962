using System.Text.Json.Serialization;
using Ironvale.Engine.Graphics;

namespace Ironvale.Profile;

/// <summary>A goal for the player, known by its id here and at the online-games service.</summary>
public class GameAchievementBase
{
    public string ID { get; set; } = "";

    /// <summary>In English, for whoever reads statistics.</summary>
    public string DefaultDescription { get; set; } = "";

    /// <summary>1 for what is done at once.</summary>
    public int TotalSteps { get; set; }

    public Texture? texture { get; set; }

    /// <summary>Whether players are told of it before they have it.</summary>
    [JsonIgnore] public bool IsOffered { get; set; } = true;

    public string localizedDescriptin => Strings.GetValue("achievement." + ID);
}
