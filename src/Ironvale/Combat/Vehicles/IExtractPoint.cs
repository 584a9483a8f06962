namespace Ironvale.Combat.Vehicles;

/// <summary>A vehicle that carries soldiers.</summary>
public interface IExtractPoint
{
    /// <summary>Where they get out.</summary>
    List<SceneObject> GetExtratPoints();
}
