/*
 * Breaks one file or server that the start or the login depends on, waits for the question, mends
 * it and checks that the game gets through after all. The content is a copy, changed before or
 * after Boot depending on whether the start or a later login is to meet the fault. Mending always
 * comes before the click, since the click sets off the next try. Other tests change the content
 * without any question: a new week's table, and word lists that are missing or full of gaps.
 */
using System.Text;

namespace Varno.Game.Tests;

/// <summary>A start-up whose downloads fail asks the player, and goes on where it was.</summary>
public sealed class StartUpTests : ServedGame
{
    [Theory]
    [InlineData("Designs/VarnoData.bin", "<html>Please log in to this network</html>")]
    [InlineData("Designs/VarnoTextData.bin", null)]
    [InlineData("Sondri/Android/Assets/StreamingAssets/audiofileinfo", null)]
    public void The_title_comes_once_everything_is_there(string file, string? instead)
    {
        string content = CopyContent("content"), path = Path.Combine(content, file);
        StartServers(content);
        // Read before the file is spoiled, as these bytes are what mends it later.
        byte[] right = File.ReadAllBytes(path);
        // A missing file makes the request fail, while the login page of a foreign network arrives
        // as a seeming success that only its content gives away.
        if (instead is null) File.Delete(path);
        else File.WriteAllText(path, instead);
        Boot();
        Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false });
        File.WriteAllBytes(path, right);
        ((CommonUI)UIManager.Instance.LastUI!).OnClickYes();
        UntilTitle();
        Login();
        Assert.NotEmpty(Data.CHARACTER_TABLE_DICT);
    }

    /// <summary>What this week brings lies in a file of its own, which each login fetches.</summary>
    [Fact]
    public void Nobody_plays_without_this_weeks_events()
    {
        string content = CopyContent("content"), path = Path.Combine(content, "ExVarnoData.bin");
        StartServers(content);
        Boot();
        UntilTitle();
        Login();
        // Taken while the week's file was there; the same count at the end shows that its events
        // came back after the failure.
        int events = Data.EVENT_TABLE_DICT.Count;
        byte[] right = File.ReadAllBytes(path);
        File.Delete(path);
        VarnoGameManager.Instance.LoginToGameService(ServerConfig.Instance.ServerSetting!.Game[0].Zone[0].Host, null);
        // Ends on either outcome, a login or the question, so that the check below can tell which
        // one it was.
        Until(() => VarnoGameManager.Instance.IsLogin || UIManager.Instance.LastUI is CommonUI { IsLock: false }, 60);
        Assert.False(VarnoGameManager.Instance.IsLogin);
        File.WriteAllBytes(path, right);
        ((CommonUI)UIManager.Instance.LastUI!).OnClickYes();
        // The answer leads back to the title and not into the game, hence the second login.
        UntilTitle();
        Login();
        Assert.Equal(events, Data.EVENT_TABLE_DICT.Count);
    }

    /// <summary>The servers have begun a new week while he was at home.</summary>
    [Fact]
    public void Whoever_plays_on_into_a_new_week_finds_its_offer()
    {
        const int Offer = 50102;
        string content = CopyContent("content");
        StartServers(content);
        Boot();
        UntilTitle();
        Login();
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.TIP);
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false }, 60);
        // A copy, because setting 7 on the row itself would change the loaded table, and the last
        // check would pass without any download.
        SHOP_TABLE offer = Data.SHOP_TABLE_DICT[Offer].Clone();
        offer.n_COIN_MOUNT = 7;
        var week = new TemDataWriter();
        week.AddTable([offer]);
        File.WriteAllBytes(Path.Combine(content, "ExVarnoData.bin"), week.Write(""));
        // The servers have to start anew on the changed folder, while the game runs on without a
        // Boot and only logs in again.
        RestartServers(content);
        Login();
        Assert.Equal(7, Data.SHOP_TABLE_DICT[Offer].n_COIN_MOUNT);
    }

    /// <summary>
    /// The first case has no file at all. The second has no list of names and a gap in the list for
    /// messages, where only "pot" counts, so "a pot" becomes "a ***".
    /// </summary>
    [Theory]
    [InlineData(null, "a pot")]
    [InlineData("{\"ForbiddenName\":null,\"ForbiddenMessage\":[null,\"pot\"]}", "a ***")]
    public void The_game_can_do_without_lists_of_words(string? lists, string said)
    {
        string content = CopyContent("content"), path = Path.Combine(content, "Designs/forbiddenInfo.json");
        if (lists is null) File.Delete(path);
        else File.WriteAllText(path, lists);
        StartServers(content);
        Boot();
        UntilTitle();
        string message = "a pot";
        VarnoDataReader.Instance.BlurChatMessage(ref message);
        // Neither case forbids any name, so "Pot" has to pass as one even where it is blurred in a
        // message.
        Assert.Equal((said, false), (message, VarnoDataReader.Instance.IsContainForbiddenName("Pot", true)));

        // The next start has everything that this one has fetched.
        Restart();
        VarnoWebRequestLoad.Instance.Init();
        Assert.False(VarnoWebRequestLoad.Instance.IsFileNeedToDownload(VarnoWebRequestLoad.LoadType.ACB, AudioManager.SYSTEM_SE, ""));
    }

    /// <summary>The clicks are those that lead on from what the player sees.</summary>
    [Theory]
    [InlineData(0, "yes")]
    [InlineData(502, "yes")]
    [InlineData(400, "yes", "yes")]
    public async Task The_start_waits_for_the_global_server(int status, params string[] clicks)
    {
        StartServers();
        Boot();
        using var client = new HttpClient();
        // The list as the real server gives it, still encoded, so that it can be handed out
        // unchanged later.
        byte[] right = await client.GetByteArrayAsync(ServerConfig.ContentAddress + "/list", TestContext.Current.CancellationToken);
        // Status 0 gives no reply at all, 400 a refusal in the game's own form, and 502 a page
        // that isn't the game's.
        using var broken = new RequestPeer(_ => status == 0 ? null : status == 400 ? RequestPeer.Refused(12000) : (status, "<html>Bad gateway</html>"u8.ToArray()));
        GameServerInfo list = JsonHelper.Deserialize<GameServerInfo>(AesCrypto.Decode(Encoding.ASCII.GetString(right)))!;
        // Only the global server's address is changed, so everything else that the list names
        // keeps working.
        list.Global = broken.Address;
        using var content = new FaultyServer(Folder);
        // Files are matched by the end of the path, so this answers any request that ends in
        // ".bin".
        content.Files[".bin"] = Encoding.ASCII.GetBytes(AesCrypto.Encode(JsonHelper.Serialize(list)));
        ServerConfig.ContentAddress = content.Address;
        foreach (string click in clicks)
        {
            Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false });
            // From here on the list leads to the working server again; in a second round it is
            // already right and this changes nothing.
            content.Files[".bin"] = right;
            var box = (CommonUI)UIManager.Instance.LastUI!;
            if (click == "yes") box.OnClickYes();
            else box.OnClickCloseBtn();
        }
        // Reached without further clicks, so the number given for each status has to be enough.
        UntilTitle();
        Login();
    }
}
