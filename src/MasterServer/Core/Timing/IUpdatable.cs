namespace Ironvale.MasterServer.Core.Timing;

/// <summary>Something that is updated once per frame without being a component, such as a socket.</summary>
public interface IUpdatable
{
    void Update();
}
