using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Content.Trees;

/// <summary>The minds of the game's units, authored in the files beside this one.</summary>
public static class GameTrees
{
    static GameTrees()
    {
        TreeTypes.Include(typeof(GameTrees).Assembly);
        TankBot = Load("tank-bot");
    }

    /// <summary>Drives tanks without a player: hunts within its bounds, fights on the move and hides when it is hurt.</summary>
    public static TreeAsset TankBot { get; }

    private static TreeAsset Load(string name) => TreeAsset.Load(Path.Combine(ContentFile.Folder, "Trees", name + ".json"));
}
