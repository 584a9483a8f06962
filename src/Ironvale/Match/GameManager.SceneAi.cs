using Ironvale.Engine.BehaviourTrees;
using Ironvale.Infantry;
using Ironvale.Profile;

namespace Ironvale.Match;

/// <summary>The behaviour trees of a match: they run only while a round is played.</summary>
public sealed partial class GameManager
{
    private readonly List<BehaviourTree> m_PausedBehavios = [];

    /// <summary>Sends soldiers and their transports into the battle; null on maps without any.</summary>
    public BehaviourTree? m_AIBehaviorTree { get; set; }

    /// <summary>How many soldiers each side may have, unless the remote settings say otherwise.</summary>
    public int maxTeamA { get; set; } = 4;

    public int maxTeamB { get; set; } = 4;

    public SoldierType m_SoldierTypeTeamA { get; set; } = SoldierType.Military;

    public SoldierType m_SoldierTypeTeamB { get; set; } = SoldierType.Terrorist;

    /// <summary>Brings team A's soldiers.</summary>
    public Template? m_PrefabHeliTransport { get; set; }

    /// <summary>Brings team B's soldiers.</summary>
    public Template? m_PrefabVehicleTransport { get; set; }

    public Template? m_PrefabSoldier { get; set; }

    public SceneObject? m_TeamABase { get; set; }

    public SceneObject? m_TeamBBase { get; set; }

    /// <summary>Below it lie the places where the team's soldiers appear.</summary>
    public SceneObject? m_TeamASpawPoints { get; set; }

    public SceneObject? m_TeamBSpawPoints { get; set; }

    /// <summary>Starts the scene's own tree from its beginning, with what this map gives it.</summary>
    private void ResetAI()
    {
        if (m_AIBehaviorTree is not { } tree)
            return;
        tree.Stop();
        var scene = Scenes.ActiveName;
        Give(tree, "MaxTeamA", KvRemoteSettings.GetSceneSoldierMaxTeamA(scene, maxTeamA));
        Give(tree, "MaxTeamB", KvRemoteSettings.GetSceneSoldierMaxTeamB(scene, maxTeamB));
        Give(tree, "PrefabTransportTeamA", m_PrefabHeliTransport);
        Give(tree, "PrefabTransportTeamB", m_PrefabVehicleTransport);
        Give(tree, "PrefabSoldier", m_PrefabSoldier);
        Give(tree, "TeamABase", m_TeamABase);
        Give(tree, "TeamBBase", m_TeamBBase);
        Give(tree, "SoldierTeamA", m_SoldierTypeTeamA);
        Give(tree, "SoldierTeamB", m_SoldierTypeTeamB);
        if (m_TeamASpawPoints is not null)
            Give(tree, "SpawTeamA", AllBelow(m_TeamASpawPoints));
        if (m_TeamBSpawPoints is not null)
            Give(tree, "SpawTeamB", AllBelow(m_TeamBSpawPoints));
        tree.Start();
    }

    /// <summary>Trees of tanks and of the scene end; the others go on with the next round if they were paused.</summary>
    private void DisableAiBehaviors(bool pause)
    {
        foreach (var tank in s_Tanks)
            tank.behaviorTree?.Stop();
        m_AIBehaviorTree?.Stop();
        for (var i = TreeManager.Trees.Count - 1; i >= 0; i--)
        {
            var tree = TreeManager.Trees[i];
            if (tree.Status != TreeStatus.Running)
                continue;
            m_PausedBehavios.Add(tree);
            if (pause)
                tree.Pause();
            else
                tree.Stop();
        }
    }

    private void EnableAiBehaviors()
    {
        foreach (var tree in m_PausedBehavios)
        {
            if (tree.IsAlive() && tree.Object.ActiveInTree)
                tree.Start();
        }
        m_PausedBehavios.Clear();
    }

    private static void Give<T>(BehaviourTree tree, string variable, T value)
    {
        if (tree.Declares(variable))
            tree.Set(variable, value);
    }

    private static List<SceneObject> AllBelow(SceneObject parent) =>
        [.. parent.Children.SelectMany(static child => AllBelow(child).Prepend(child))];
}
