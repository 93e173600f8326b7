using Varno.Game;

namespace Varno.Desktop;

/// <summary>Lets a new player's download begin by itself, for tours and short ways that only want to get home.</summary>
internal sealed class Agreement : Component
{
    private const float TimeToRead = 1;

    private CommonUI? _asked;
    private double _since;

    protected override void OnCreated() => SceneObject.KeepAcrossScenes();

    protected override void OnFrame()
    {
        CommonUI? box = UIManager.HasInstance && VarnoSceneManager.HasInstance && VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_TITLE
            ? UIManager.Instance.LastUI as CommonUI : null;
        if (box != _asked) (_asked, _since) = (box, GameTime.RealNow);
        if (box is not { IsLock: false } || GameTime.RealNow - _since < TimeToRead) return;
        string title = Texts.GetStr("NETWORK_DOWNLOAD_TITLE");
        if (Array.Exists(box.SceneObject.GetAllBelow<Text>(), text => text.Value == title)) box.OnClickYes();
    }
}
