namespace Ironvale.Combat.Vehicles;

/// <summary>A vehicle that can carry soldiers.</summary>
public interface IExtractPoint
{
    /// <summary>Returns the places where the soldiers get out.</summary>
    List<SceneObject> GetExtratPoints();
}
