using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Profile;

namespace Ironvale.Match;

/// <summary>A map for matches, or a level of the campaign.</summary>
public sealed class SceneItemDetail
{
    /// <summary>The name of the map in profiles and keys of texts.</summary>
    public string itemId { get; init; } = "";

    public string sceneName { get; init; } = "";

    /// <summary>The map's picture in the menus.</summary>
    public Texture? texture { get; init; }

    /// <summary>Whether the map has wide open land, on which beginners find their way.</summary>
    public bool isOpen { get; init; }

    /// <summary>Whether the map is shown, but can't be played yet.</summary>
    public bool underDevelopment { get; init; }

    /// <summary>The map's music; null for the usual music of matches.</summary>
    public AudioClip? levelMusic { get; init; }

    /// <summary>The music of the part of the level in which the player fights the boss; null keeps the other music.</summary>
    public AudioClip? bosMusic { get; init; }

    /// <summary>The map's own rules with its objectives; null for maps that use the rules of a mode.</summary>
    public Template? rulesProcessor { get; init; }

    /// <summary>The usual colour of the level's hostile tanks.</summary>
    public Color enemyColour { get; init; }

    /// <summary>The reward for reaching all objectives of the level.</summary>
    public IReadOnlyList<Reward> reward { get; init; } = [];

    /// <summary>Whether players can find the map in the menus.</summary>
    public bool enabled => KvRemoteSettings.GetSceneEnable(sceneName, m_enabled);

    public string name => Strings.GetValue($"SceneItemDetail.{itemId}_Name");

    public string description => Strings.GetValue($"SceneItemDetail.{itemId}_Description");

    /// <summary>The id of the map on whose ground a campaign level plays; empty for other maps.</summary>
    public string landId { get; init; } = "";

    public string land => Strings.GetValue($"SceneItemDetail.{landId}_Name");

    /// <summary>The goal of a campaign level, in a few words.</summary>
    public string goal => Strings.GetValue($"SceneItemDetail.{itemId}_Goal");

    /// <summary>Whether players can find the map in the menus if the remote settings say nothing about it.</summary>
    internal bool m_enabled { get; init; } = true;
}
