namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>A setting that names a scene, or none.</summary>
public sealed record SceneField(string SceneName = "")
{
    public static implicit operator string(SceneField field) => field.SceneName;

    public bool IsSet() => SceneName.Length > 0;
}
