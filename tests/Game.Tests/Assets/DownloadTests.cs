/*
 * Checks how sound files and bundles are fetched, compared with their checksum, kept and fetched
 * anew, against a FaultyServer that hands out chosen bytes and faults. Begin starts the game on
 * what earlier starts have left on disk and comes before any load; Load then asks for the one
 * sheet and returns the bytes that lie on disk. The tests judge by those bytes, by the files in
 * AppFiles.PersistentDir and by how much _server.Asked has grown. Two of them need the built
 * content that VARNO_ASSETS points to and are skipped without it.
 */
using System.Text;
using static Varno.Game.VarnoWebRequestLoad;

namespace Varno.Game.Tests;

/// <summary>Downloads that go wrong: what was there stays usable, nothing half counts as whole, and the next try mends it.</summary>
public sealed class DownloadTests : EngineFixture
{
    private const string Sheet = "Tune";
    /// <summary>
    /// They differ in length as well as in content, so a mix of both or a part of one equals
    /// neither.
    /// </summary>
    private static readonly byte[] Old = Encoding.ASCII.GetBytes(new string('o', 100_000)), New = Encoding.ASCII.GetBytes(new string('n', 200_000));
    private readonly FaultyServer _server = new(Path.Combine(Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "", "content"));

    /// <summary>The game begins, with all that it has kept.</summary>
    private void Begin()
    {
        Restart();
        // The address has to stand before the title begins to fetch, and Init below waits until
        // the start-up is over.
        ServerConfig.Instance.ServerSetting = new() { Patch = _server.Address };
        VarnoSceneManager.Instance.AdditiveScene(VarnoSceneManager.SCENE_NAME_TITLE, null);
        Until(() => !VarnoGameManager.IsStartingUp);
        VarnoWebRequestLoad.Instance.Init();
    }

    /// <summary>What the player has of a file afterwards; null when there is none.</summary>
    private static byte[]? Load(byte[] wanted)
    {
        (bool Is, string? Path) answer = default;
        // The flag tells an answer without a path from no answer yet; the path alone would be null
        // in both cases.
        VarnoWebRequestLoad.Instance.Load(LoadType.ACB, Sheet, LoadingFlg.SAVE_TO_LOCAL, (_, path) => answer = (true, path), VarnoCrcInfo.CrcOf(wanted));
        Until(() => answer.Is);
        return answer.Path is null ? null : File.ReadAllBytes(answer.Path);
    }

    /// <summary>Whatever is written beside the file lands on a disk without room.</summary>
    private static void FillDisk(string file, string ending) => File.CreateSymbolicLink($"{file}.{Environment.ProcessId}.{ending}", "/dev/full");

    [Theory]
    [InlineData(Fault.Cut)]
    [InlineData(Fault.Damaged)]
    [InlineData(Fault.Missing)]
    [InlineData(Fault.DiskFull)]
    internal void A_file_that_did_not_arrive_whole_is_fetched_again(Fault fault)
    {
        Begin();
        _server.Files[Sheet + ".acb"] = Old;
        Assert.Equal(Old, Load(Old));

        _server.Files[Sheet + ".acb"] = New;
        // The count is 1, so the load after the next Begin gets a sound answer.
        _server.Next = (fault, 1);
        // The link has to bear the very name the loader writes to: the MD5 of "ACBTune", this
        // process's id and "part". Writing to /dev/full fails for want of room.
        if (fault == Fault.DiskFull) FillDisk(Path.Combine(AppFiles.PersistentDir, MD5Crypto.Encode("ACB" + Sheet)), "part");
        Assert.Null(Load(New));
        Assert.True(VarnoWebRequestLoad.Instance.IsFileNeedToDownload(LoadType.ACB, Sheet, VarnoCrcInfo.CrcOf(New)));
        // One file means that neither a partial download nor the link to the full disk was left
        // behind.
        Assert.Single(Directory.GetFiles(AppFiles.PersistentDir));

        Begin();
        Assert.Equal(New, Load(New));
        int asked = _server.Asked.Count;
        Begin();
        Assert.Equal(New, Load(New));
        // The count was taken before the third start, so neither that start nor its load may have
        // sent a request.
        Assert.Equal(asked, _server.Asked.Count);
    }

    [Fact]
    public void A_kept_file_that_was_harmed_is_replaced()
    {
        Begin();
        _server.Files[Sheet + ".acb"] = New;
        Load(New);
        string file = Directory.GetFiles(AppFiles.PersistentDir).Single();
        // The file is missing, empty, cut to 500 of its 200,000 bytes, or whole with other
        // content. Each round begins with the file that the round before has mended.
        foreach (Action harm in new Action[] { () => File.Delete(file), () => File.WriteAllBytes(file, []), () => File.WriteAllBytes(file, New[..500]), () => File.WriteAllBytes(file, Old) })
        {
            harm();
            Assert.Equal(New, Load(New));
        }
    }

    [Fact]
    public void A_sheet_in_two_files_sounds_whole()
    {
        Begin();
        _server.Files[Sheet + ".acb"] = "sheet Tune\n1 tu_one | clay t=.1\n"u8.ToArray();
        _server.Files[Sheet + ".awb"] = "sheet Tune\n2 tu_two | bowl t=.1\n"u8.ToArray();
        // The .acb is listed under the bare name "Tune" and the .awb as "Tune.awb", each with the
        // checksum of its own bytes.
        VarnoCrcInfo[] list = [.. new[] { ".acb", ".awb" }.Select(end => new VarnoCrcInfo(Sheet + end.Replace(".acb", ""), VarnoCrcInfo.CrcOf(_server.Files[Sheet + end]), 1))];
        _server.Files["audiofileinfo"] = Encoding.ASCII.GetBytes(AesCrypto.Encode(JsonHelper.Serialize(list)));
        _server.Files[".acf"] = "volume 1\n"u8.ToArray();
        AudioManager.Instance.Init();
        Until(() => AudioManager.Instance.IsInitSystemSE);
        Playback late = AudioManager.Instance.Play(Sheet, "tu_two");
        Assert.Equal(PlaybackStatus.Removed, late.Status);            // it sounds once both files are there
        Until(() => AudioManager.Instance.IsAtomSourceExist(Sheet));
        // Cue 1 stands only in the .acb and cue 2 only in the .awb, so both names together prove
        // that both files were read.
        Assert.Equal(("tu_one", "tu_two"), (AudioManager.Instance.NameOf(Sheet, 1), AudioManager.Instance.NameOf(Sheet, 2)));
    }

    [Theory]
    [InlineData(Fault.Cut)]
    [InlineData(Fault.Damaged)]
    [InlineData(Fault.DiskFull)]
    internal void A_bundle_is_there_in_the_end_and_only_a_whole_one_is_kept(Fault fault)
    {
        if (!Directory.Exists(Path.Combine(Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "", "content"))) Assert.Skip("needs the built assets");
        const string Bundle = "model/character/ch001_000";
        // The first start meets the fault, the second shows what was kept despite it, and the
        // third that the copy from then on is enough.
        for (int start = 0; start < 3; start++)
        {
            Begin();
            // Its model stands on what comes with the program.
            AssetBundles.LoadBuiltIn(Path.Combine(Environment.GetEnvironmentVariable("VARNO_ASSETS")!, "builtin.bundle"));
            AssetsBundleManager bundles = AssetsBundleManager.Instance;
            bundles.Init();
            Until(() => bundles.IsLoadManifest);
            bundles.GetFileInfo(Bundle, out AssetbundleId? id);
            string kept = Path.Combine(AppFiles.PersistentDir, "bundles");
            // The folder has to exist before the stray file or the link can be put into it.
            Directory.CreateDirectory(kept);
            if (start == 0)
            {
                // No bundle in the list has this name; the check for a single file at the end
                // demands that it has been cleared away.
                File.WriteAllText(Path.Combine(kept, "of-another-version"), "old");
                _server.Next = (fault, 2);
                if (fault == Fault.DiskFull) FillDisk(Path.Combine(kept, id!.hash), "new");
            }
            // Counted only after the list has arrived, so that the difference holds the requests
            // for the bundle alone.
            int asked = _server.Asked.Count;
            bool loaded = false;
            bundles.LoadAssets([Bundle], () => loaded = true);
            Until(() => loaded);
            Assert.NotNull(bundles.GetAssetSync<SceneObject>(Bundle, "ch001_000"));
            // Cut or damaged, the bundle takes two bad answers and a good one, 3 requests, and
            // then none. On a full disk it is usable after 1 request but not kept, so the second
            // start asks once more and the third not at all.
            Assert.Equal(start switch { 0 => fault == Fault.DiskFull ? 1 : 3, 1 => fault == Fault.DiskFull ? 1 : 0, _ => 0 }, _server.Asked.Count - asked);
        }
        Assert.Single(Directory.GetFiles(Path.Combine(AppFiles.PersistentDir, "bundles")));
    }

    [Theory]
    [InlineData("../outside")]
    [InlineData("/varno-outside")]
    [InlineData("..")]
    [InlineData("")]
    public void A_list_can_not_name_files_elsewhere(string hash)
    {
        const string Bundle = "model/character/ch001_000";
        string content = Path.Combine(Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "", "content"), list = Path.Combine(content, "AssetBundlesEncrypt/Android", AssetBundleScriptableObject.CONFIG_NAME);
        if (!File.Exists(list)) Assert.Skip("needs the built assets");
        AssetbundleConfig config = JsonHelper.Deserialize<AssetbundleConfig>(AesCrypto.Decode(File.ReadAllText(list)))!;
        // Only this entry is changed; "ui/ui_setting" keeps its hash and shows below that the rest
        // of the list still counts.
        config.ListAssetbundleId.Find(b => b.name == Bundle)!.hash = hash;
        // What stands in Files goes before the folder, so the game gets this list while the
        // bundles still come from the built content.
        _server.Files[AssetBundleScriptableObject.CONFIG_NAME] = Encoding.UTF8.GetBytes(AesCrypto.Encode(JsonHelper.Serialize(config)));
        Begin();
        AssetBundles.LoadBuiltIn(Path.Combine(Environment.GetEnvironmentVariable("VARNO_ASSETS")!, "builtin.bundle"));
        AssetsBundleManager bundles = AssetsBundleManager.Instance;
        bundles.Init();
        Until(() => bundles.IsLoadManifest);
        bool loaded = false;
        bundles.LoadAssets([Bundle], () => loaded = true);
        // The callback has to come even though the bundle was refused, or whoever waits for it
        // would hang.
        Until(() => loaded);
        Assert.False(bundles.IsBundleExistInList(Bundle));
        Assert.True(bundles.IsBundleExistInList("ui/ui_setting"));
        // Kept bundles lie in "bundles" under their hash, so "../outside" would end up one folder
        // higher, and Path.Combine would take a rooted hash as the whole path.
        Assert.False(File.Exists(Path.Combine(AppFiles.PersistentDir, "outside")) || File.Exists("/varno-outside"));
    }

    public override void Dispose()
    {
        // The fixture goes first, so that the server is still there while the game is taken down.
        base.Dispose();
        _server.Dispose();
    }
}
