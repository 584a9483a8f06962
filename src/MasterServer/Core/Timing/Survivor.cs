namespace Ironvale.MasterServer.Core.Timing;

internal static class Survivor
{
    /// <summary>
    /// Creates a component that survives the loading of scenes. It is active immediately, even if a scene is being built.
    /// </summary>
    public static T Make<T>(string name) where T : Component, new()
    {
        var made = new SceneObject(name);
        made.SurviveSceneLoads();
        return made.Add<T>();
    }
}
