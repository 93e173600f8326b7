using System.Text;
using Varno.Game.Account;
using Varno.Game.Controls;
using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>The start-up, step by step: each line of <see cref="StartLogin"/> begins when the one before is through.</summary>
public sealed class VarnoBootup : Component
{
    private static readonly float[] ContentServerPatience = [0, 0, 0.3f, 1];
    /// <summary>Below this level lessons lead from home straight to the next street, past the settings.</summary>
    private const int FreeAtHome = 5;

    protected override void OnStarted() => StartRoutine(Begin());

    private IEnumerator<Wait?> Begin()
    {
        if (ServerConfig.Opening is { } opening)
        {
            while (!opening.IsCompleted) yield return null;
            if (!opening.IsCompletedSuccessfully)
            {
                // The program ends and tells why.
                VarnoGameManager.Quit();
                yield break;
            }
            ServerConfig.ContentAddress = opening.Result;
        }
        VarnoWebRequestLoad.Instance.Init();
        VarnoGameManager.Instance.InitResolution();
        UIManager.Instance.UpdateLoadingBlock(false);
        while (!Device.Online)
        {
            yield return Wait.For(VarnoGameManager.Instance.AskToRetry());
            yield return Wait.RealSeconds(1);
        }
        UI.Open(TitleScreens.Start);
        yield return Wait.For(StartLogin());
    }

    private IEnumerator<Wait?> StartLogin()
    {
        yield return Wait.For(GetBasicServerSetting());
        ForgetOldTables();
        yield return Wait.For(VarnoDataReader.Instance.LoadDesignsData());
        while (!VarnoDataReader.Instance.IsComplete)
        {
            yield return Wait.For(VarnoGameManager.Instance.AskToRetry());
            yield return Wait.For(GetBasicServerSetting());
            ForgetOldTables();
            yield return Wait.For(VarnoDataReader.Instance.LoadDesignsData());
        }
        yield return Wait.For(VarnoDataReader.Instance.LoadForbiddenInfo());
        Rebuild(VarnoTextDataManager.Instance);
        Net.SetupWebService();
        AssetsBundleManager.Instance.Init();
        yield return Wait.Until(() => AssetsBundleManager.Instance.IsLoadManifest);
        AudioManager.Instance.Init();
        yield return Wait.Until(() => AudioManager.Instance.IsInitSystemSE);
        VarnoZorRelayManager.Instance.Init();
        yield return Wait.Until(() => VarnoZorRelayManager.Instance.InitOK);
        Texts.Setup();
        Texts.LoadCRC();
        yield return Wait.Until(() => Texts.IsCrcLoad);
        AudioManager.Instance.PreloadInitAudio();
        yield return Wait.Until(() => AudioManager.Instance.IsInitAll);
        VarnoConst.ConstInit();
        Rebuild(Data);
        SingletonManager.Startup();
        IBattle.Current.Init();
        // From here on the player's own keys count.
        _ = InputManager.Instance;
        // It acts by itself when the player leaves; nobody else would call it into being.
        _ = NotificationManager.Instance;
        Shaders.WarmUp();
        if (!OpenWork.HoldsFrames) FirstUse.Begin();
        // Whoever has begun a second game, or in another town, gets back to his first one from the title only.
        LoginManager.Instance.IsSwitchAccount = Publisher.Accounts is [{ Level: < FreeAtHome }, ..];
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_SWITCH, VarnoSceneManager.LoadingType.DEFAULT);
    }

    /// <summary>Another version of the content makes the kept tables worthless.</summary>
    private static void ForgetOldTables()
    {
        if (Save.PatchVer == ServerConfig.Instance.PatchVer) return;
        Save.PatchVer = ServerConfig.Instance.PatchVer;
        VarnoDataReader.Instance.DeleteTableAll();
    }

    // The splash has built them from the few texts that come with the program.
    private static void Rebuild(ManagerBase tables)
    {
        tables.Reset();
        tables.Initialize();
    }

    /// <summary>A shop may name a content server of its own. It is asked a few times; without an answer the usual one serves.</summary>
    private static IEnumerator<Wait?> AskForContentServer()
    {
        VesaPROManager publisher = VesaPROManager.Instance;
        foreach (float patience in ContentServerPatience)
        {
            if (Publisher.ChannelId.Length == 0 || publisher.voultCdnUrl.Length > 0) yield break;
            publisher.RequestCDNUrl();
            yield return Wait.RealSeconds(patience);
        }
    }

    /// <summary>Fetches the list of servers and the version of the content, as often as it takes.</summary>
    private IEnumerator<Wait?> GetBasicServerSetting()
    {
        ServerConfig config = ServerConfig.Instance;
        yield return Wait.For(AskForContentServer());
        while (true)
        {
            using WebRequest www = Web.Get(config.GetBinPath(), HttpSetting.Timeout);
            yield return Wait.Until(() => www.IsDone);
            if (www.Outcome == WebOutcome.Ok && JsonHelper.TryDeserialize(AesCrypto.Decode(Encoding.UTF8.GetString(www.Body!)), out GameServerInfo? list))
            {
                config.ServerSetting = list;
                Publisher.Server = list.Id ?? "";
                GlobalServerService.Instance.ServerUrl = list.Global;
                bool? known = null;
                VarnoGameManager.GetPatchVersion(null, ok => known = ok);
                yield return Wait.Until(() => known is not null);
                if (known == true) yield break;
            }
            yield return Wait.For(VarnoGameManager.Instance.AskToRetry());
        }
    }
}
