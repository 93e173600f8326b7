using Varno.Game;

namespace Varno.Desktop;

/// <summary>Presses Start on the title, and agrees to what a new player is asked there, for tours and short ways that only want to get home.</summary>
internal sealed class QuickStart : Component
{
    private const float TimeToRead = 2;

    private VarnoUIBase? _seen;
    private double _since;

    protected override void OnCreated() => SceneObject.KeepAcrossScenes();

    protected override void OnFrame()
    {
        if (!UIManager.HasInstance || !VarnoSceneManager.HasInstance) return;
        string scene = VarnoSceneManager.Instance.NowScene;
        if (scene is VarnoSceneManager.SCENE_NAME_HOMETOP or VarnoSceneManager.SCENE_NAME_WORLD_VIEW)
        {
            Remove(SceneObject);
            return;
        }
        VarnoUIBase? top = scene == VarnoSceneManager.SCENE_NAME_TITLE ? UIManager.Instance.LastUI : null;
        if (top != _seen || top is { IsLock: true }) (_seen, _since) = (top, GameTime.RealNow);
        if (top is null || GameTime.RealNow - _since < TimeToRead) return;
        _since = GameTime.RealNow;
        Keyboard.Feed("Enter", true);
        Keyboard.Feed("Enter", false);
    }
}
