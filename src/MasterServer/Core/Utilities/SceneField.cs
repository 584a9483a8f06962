namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>A setting whose value is the name of a scene; empty for none. A fixed name that nothing uses.</summary>
public sealed record SceneField(string SceneName = "")
{
    public static implicit operator string(SceneField field) => field.SceneName;

    public bool IsSet() => SceneName.Length > 0;
}
