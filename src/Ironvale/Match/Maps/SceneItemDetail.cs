using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Profile;

namespace Ironvale.Match;

/// <summary>A map that can be played.</summary>
public sealed class SceneItemDetail
{
    /// <summary>Names the map in profiles and texts.</summary>
    public string itemId { get; init; } = "";

    public string sceneName { get; init; } = "";

    /// <summary>Its picture in the menus.</summary>
    public Texture? texture { get; init; }

    /// <summary>Shown, but not yet playable.</summary>
    public bool underDevelopment { get; init; }

    /// <summary>Null for the usual music of matches.</summary>
    public AudioClip? levelMusic { get; init; }

    /// <summary>While a boss is near; null changes nothing.</summary>
    public AudioClip? bosMusic { get; init; }

    /// <summary>The map's own rules, with its objectives; null for maps that are played by the rules of a mode.</summary>
    public Template? rulesProcessor { get; init; }

    /// <summary>In which this device's player is seen best there.</summary>
    public Color playerColour { get; init; } = PlayerPalette.Blue;

    /// <summary>Of a level's hostile tanks.</summary>
    public Color enemyColour { get; init; }

    /// <summary>For whoever reaches everything there.</summary>
    public IReadOnlyList<Reward> reward { get; init; } = [];

    /// <summary>Whether it is offered.</summary>
    public bool enabled => KvRemoteSettings.GetSceneEnable(sceneName, m_enabled);

    public string name => Strings.GetValue($"SceneItemDetail.{itemId}_Name");

    public string description => Strings.GetValue($"SceneItemDetail.{itemId}_Description");

    /// <summary>What a level of the campaign is about, in a few words.</summary>
    public string goal => Strings.GetValue($"SceneItemDetail.{itemId}_Goal");

    /// <summary>Whether it is offered, unless the remote settings say otherwise.</summary>
    internal bool m_enabled { get; init; } = true;
}
