using Varno.Game.Guild;
using Varno.LocalServer.Friends;

namespace Varno.Game.Tests;

public sealed class ReconnectTests : Street
{
    private readonly KeptPort _place = new();
    private CommunityServer? _own;

    /// <summary>A community server that a test can end and start again at the same place.</summary>
    private void Start()
    {
        _own = new(new((_, _) => true, (_, _) => false, _ => 20, TimeProvider.System), Path.Combine(Folder, "own.db"), Said.Add);
        _own.Start((ushort)CommunityServer.Port);
    }

    private void MoveAway()
    {
        CommunityServer.Port = (short)_place.Number;
        BeginAs("Umi");
    }

    /// <summary>The player is in, and knows of which guild he is.</summary>
    private void ComeIn()
    {
        BeginAs("Umi");
        EnterCommunity();
        Until(() => VarnoGameManager.Instance.IsLogin);
        bool isKnown = false;
        GuildSystem.Instance.ReqCheckGuildState(() => isKnown = true);
        Until(() => isKnown);
    }

    public override void Dispose()
    {
        base.Dispose();
        _own?.Dispose();
        _place.Dispose();
    }

    private static CommonUI Message(string key)
    {
        Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false });
        var box = (CommonUI)UIManager.Instance.LastUI!;
        Assert.Contains(box.SceneObject.GetAllBelow<Text>(), t => t.Value == LocalizationManager.Instance.GetStr(key));
        return box;
    }

    [Fact]
    public void A_login_without_a_server_asks_the_player_and_goes_on_when_it_is_back()
    {
        MoveAway();
        EnterCommunity();
        Message("NETWORK_NOT_REACHABLE_DESC_1").OnClickYes();
        Start();
        Until(() => VarnoGameManager.Instance.IsLogin);
    }

    /// <summary>With a new day the player logs in again, perhaps while a page waits for what others show of themselves.</summary>
    [Fact]
    public void Nobody_waits_for_an_answer_when_the_next_line_stands_at_once()
    {
        ComeIn();
        bool isHeard = false;
        GuildSystem.Instance.RefreshBusyStatusAndSearchHUD(["somebody"], () => isHeard = true);
        Community.CommunityServerLogout();
        Community.CommunityServerLogin();
        Assert.True(SpinWait.SpinUntil(CCSocketClient.Instance.Connected, 60_000));
        Until(() => isHeard && !UIManager.Instance.IsConnecting);
    }

    /// <summary>What is asked as soon as the next line stands isn't taken for something that went with the old one.</summary>
    [Fact]
    public void Whoever_asks_on_the_way_in_is_answered()
    {
        ComeIn();
        bool isBack = false, isHeard = false;
        Community.CommunityServerLogout();
        Community.OnServerConnectedEvent += () => isBack = true;
        Community.CommunityServerLogin();
        Until(() => isBack);
        GuildSystem.Instance.RefreshBusyStatusAndSearchHUD([Game.PlayerIdentify], () => isHeard = true);
        Until(() => isHeard);
        Assert.Contains(Game.PlayerIdentify, GuildSystem.Instance.PlayerBusyStatusCache);
    }

    /// <summary>If the line broke once more a question about it would lie over the fight.</summary>
    [Fact]
    public void Whoever_fights_asks_for_his_guild_afterwards()
    {
        ComeIn();
        Change(VarnoSceneManager.SCENE_NAME_STAGE_TEST);
        long asked = GuildSystem.Instance.StateAsked;
        Community.CommunityServerLogout();
        Community.CommunityServerLogin();
        Until(() => CCSocketClient.Instance.Connected());
        Frames(180);
        Assert.Equal(asked, GuildSystem.Instance.StateAsked);
        Change(VarnoSceneManager.SCENE_NAME_HOMETOP);
        Until(() => GuildSystem.Instance.StateAsked > asked);

        static void Change(string scene)
        {
            bool isThere = false;
            VarnoSceneManager.Instance.ChangeScene(scene, VarnoSceneManager.LoadingType.BLACK, () => isThere = true);
            Until(() => isThere);
            UIManager.Instance.CloseLoadingUI(null);
        }
    }

    [Fact]
    public void A_lost_server_is_found_again_alone_or_when_the_player_has_been_told()
    {
        MoveAway();
        Start();
        EnterCommunity();
        Until(() => VarnoGameManager.Instance.IsLogin);
        Assert.True(Community.OnCheckCommunityServerConnected());

        // Back within the first attempts: the player never hears of it, and the lists come anew.
        _own!.Dispose();
        Until(() => !CCSocketClient.Instance.Connected());
        Frames(120);
        Community.dicChatLog.Clear();
        Start();
        Until(() => CCSocketClient.Instance.Connected());
        Assert.Null(UIManager.Instance.LastUI);
        // What was said meanwhile, too.
        Until(() => Community.dicChatLog.ContainsKey(ChatChannel.FriendChannel));

        // Away for longer: whoever wants something of it is told, and closing the message tries again.
        Lose();
        Assert.False(Community.OnCheckCommunityServerConnected());
        Start();
        Message("NETWORK_NOT_REACHABLE_DESC_3").OnClickYes();
        Until(() => CCSocketClient.Instance.Connected());

        // Whoever only waits for his friends is back a little later.
        Lose();
        Start();
        Until(() => CCSocketClient.Instance.Connected(), 40);
        Assert.Null(UIManager.Instance.LastUI);

        // So is he if the next line breaks before he is in.
        Frames(60);
        int lines = 0;
        Community.OnServerConnectedEvent += () =>
        {
            if (++lines == 1) Break();
        };
        Break();
        Until(() => lines == 2, 40);

        void Break()
        {
            _own!.Dispose();
            Start();
        }

        void Lose()
        {
            Frames(60);
            _own!.Dispose();
            Until(() => !CCSocketClient.Instance.Connected());
            Frames(60 * 40);
        }
    }
}
