namespace Ironvale.MasterServer.Core.Timing;

internal static class Survivor
{
    /// <summary>
    /// A component that runs at once and outlives every scene, also when it is made while a scene is being built.
    /// </summary>
    public static T Make<T>(string name) where T : Component, new()
    {
        var made = new SceneObject(name);
        made.SurviveSceneLoads();
        return made.Add<T>();
    }
}
