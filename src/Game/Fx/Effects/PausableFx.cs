namespace Varno.Game;

/// <summary>Holds the particles of a scene object while the game is paused.</summary>
public sealed class PausableFx : Component
{
    private readonly List<ParticleSystem> fxs = [];

    protected override void OnCreated() => SceneObject.GetAllBelow(fxs);
    protected override void OnEnabled() => this.Hear<bool>(EventManager.ID.GAME_PAUSE, Pause);

    private void Pause(bool on) => FxManager.Freeze(fxs, on);
}
