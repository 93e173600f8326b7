using Varno.Game.Guild;

namespace Varno.Screens.Title;

/// <summary>The scene between two others: everything of the old one is gone before the title begins.</summary>
public sealed class SwitchSceneController : VarnoSceneController
{
    protected override void SceneInit()
    {
        if (VarnoSceneManager.Instance.NowScene != VarnoSceneManager.SCENE_NAME_SWITCH) return;
        UIManager.Instance.Connecting(true);
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_TITLE, VarnoSceneManager.LoadingType.DEFAULT, () => UIManager.Instance.Connecting(false), true);
    }
}

/// <summary>The title's scene: whoever comes here is logged out everywhere.</summary>
public sealed class TitleSceneController : VarnoSceneController
{
    protected override void SceneInit()
    {
        if (VarnoSceneManager.Instance.NowScene != VarnoSceneManager.SCENE_NAME_TITLE || UI.IsOpen(TitleScreens.Title)) return;
        SingletonManager.Reset();
        CBSocketClient.Instance.Disconnect();
        CCSocketClient.Instance.Disconnect();
        CMSocketClient.Instance.Disconnect();
        SignalDispatcher.Instance.Clean();
        VarnoGameManager.Instance.Clean();
        GameServerService.Instance.ClearCommand();
        GuildSystem.Instance.Reset();
        PowerTowerSystem.Instance.ClearCacheList();
        CrusadeSystem.Instance.Reset();
        AudioManager.Instance.RegisterAcf();
        UI.Open(TitleScreens.Title, title => title.Setup());
    }
}
