namespace Ironvale.Engine.Navigation;

/// <summary>
/// Moves all agents once per frame. Each is steered by the positions that the others had at the beginning of the frame.
/// </summary>
internal static class Crowd
{
    // The most paths that are searched in one frame. Other agents continue on their old paths and wait for the next frame.
    private const int SearchesPerFrame = 8;

    private static readonly List<NavigationAgent> Agents = [];
    private static readonly List<NavigationObstacle> Obstacles = [];
    private static readonly List<CrowdMember> Members = [];
    private static NavigationMesh knownMesh = NavigationMesh.Empty;
    private static int knownVersion;
    private static int nextToSearch;

    public static void Add(NavigationAgent agent) => Agents.Add(agent);

    public static void Remove(NavigationAgent agent) => Agents.Remove(agent);

    public static void Add(NavigationObstacle obstacle) => Obstacles.Add(obstacle);

    public static void Remove(NavigationObstacle obstacle) => Obstacles.Remove(obstacle);

    public static void AttachToLoop()
    {
        NavigationMesh.Current = NavigationMesh.Empty;
        Agents.Clear();
        Obstacles.Clear();
        nextToSearch = 0;
        GameLoop.Attach(LoopPhase.Think, Advance);
    }

    private static void Advance()
    {
        if (Clock.FrameTime <= 0)
            return;
        UpdateMesh();
        SearchPaths();
        Members.Clear();
        foreach (var agent in Agents)
            Members.Add(agent.AsMember());
        foreach (var obstacle in Obstacles)
            Members.Add(obstacle.AsMember());
        for (var i = 0; i < Agents.Count; i++)
            Agents[i].Steer(Members, i);
        foreach (var agent in Agents)
            agent.Move();
    }

    private static void UpdateMesh()
    {
        var mesh = NavigationMesh.Current;
        if (mesh != NavigationMesh.Empty)
        {
            foreach (var obstacle in Obstacles)
                obstacle.Settle(mesh);
            mesh.Update();
        }
        if (mesh == knownMesh && mesh.Version == knownVersion)
            return;
        knownMesh = mesh;
        knownVersion = mesh.Version;
        foreach (var agent in Agents)
            agent.FollowMesh();
    }

    /// <summary>
    /// Searches the paths of the agents that need one, starting with the first that had to wait in the last frame.
    /// </summary>
    private static void SearchPaths()
    {
        var left = SearchesPerFrame;
        for (var i = 0; i < Agents.Count; i++)
        {
            var index = (nextToSearch + i) % Agents.Count;
            if (!Agents[index].WantsSearch())
                continue;
            if (left-- == 0)
            {
                nextToSearch = index;
                return;
            }
            Agents[index].Search();
        }
    }
}
