using System.Diagnostics;
using System.Text;

namespace Varno.Game.Tests;

/// <summary>The game and its servers, killed as a player's machine might: while they start, patch, play and save.</summary>
public sealed class KilledGameTests() : ServedGame(Environment.GetEnvironmentVariable(Profile))
{
    private const string Profile = "VARNO_KILLED_PROFILE";
    private const int Times = 20, StartUp = 1500, SomeSaves = 60, Begun = -1;

    private string Diary => Path.Combine(Folder, "diary");
    /// <summary>What the game has said to be done, in whole lines.</summary>
    private int[] Told => File.Exists(Diary) ? [.. File.ReadAllText(Diary).Split('\n')[..^1].Select(int.Parse)] : [];

    /// <summary>How far the servers and the local save remember.</summary>
    private static (int Servers, int Save) Kept => (int.TryParse(Me.Nickname, out int name) ? name : 0, VarnoPlayerLocalData.Instance.SaveData.Setting.BossChallengePage);

    [Fact]
    public void Nothing_that_was_done_is_lost_whenever_the_game_is_killed()
    {
        if (Environment.GetEnvironmentVariable(Profile) is not null)
        {
            PlayUntilKilled();
            return;
        }
        CopyContent("content0");
        Patch(CopyContent("content1"));
        var random = new Random(5);
        // By turns while it starts and patches, and while it plays and saves.
        for (int i = 0; i < Times; i++)
            if (i % 2 == 0) Kill(i / 2 % 2, 1, random.Next(StartUp));
            else Kill(i / 2 % 2, 2, random.Next(SomeSaves));

        Restart();
        Play(Path.Combine(Folder, "content0"));
        int told = Told.Max();
        Assert.True(told > 0 && Kept.Servers >= told && Kept.Save >= told, $"{told} was done, {Kept} is kept");
        Assert.Equal(0, AssetsBundleManager.Instance.GetSizeNotyetDownload());
        Assert.DoesNotContain(Said, line => line.Contains("can't be read", StringComparison.Ordinal));
        Assert.DoesNotContain(Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories), f => Path.GetExtension(f) is ".part" or ".new" or ".damaged");
    }

    /// <summary>Other sounds and bundles, so that whoever comes from the usual content has something to fetch.</summary>
    private static void Patch(string content)
    {
        string folder = Path.Combine(content, "Sondri/Android/Assets/StreamingAssets"), list = Path.Combine(folder, "audiofileinfo");
        List<VarnoCrcInfo> files = JsonHelper.Deserialize<List<VarnoCrcInfo>>(AesCrypto.Decode(File.ReadAllText(list)))!;
        foreach (VarnoCrcInfo file in files)
        {
            string sheet = Path.Combine(folder, file.Name + ".acb");
            File.AppendAllText(sheet, "# patched\n");
            file.Crc = VarnoCrcInfo.CrcOf(File.ReadAllBytes(sheet));
        }
        File.WriteAllText(list, AesCrypto.Encode(JsonHelper.Serialize(files)), new UTF8Encoding(false));

        folder = Path.Combine(content, "AssetBundlesEncrypt/Android");
        list = Path.Combine(folder, AssetBundleScriptableObject.CONFIG_NAME);
        AssetbundleConfig bundles = JsonHelper.Deserialize<AssetbundleConfig>(AesCrypto.Decode(File.ReadAllText(list)))!;
        foreach (AssetbundleId bundle in bundles.ListAssetbundleId)
        {
            string file = Path.Combine(folder, Uri.EscapeDataString(bundle.name));
            byte[] bytes = File.ReadAllBytes(file);
            AssetBundleStream.ReadBytes(AssetBundleStream.GenerateBytes(bundle.crc), bytes);
            AssetBundleStream.ReadBytes(AssetBundleStream.GenerateBytes(++bundle.crc), bytes);
            File.WriteAllBytes(file, bytes);
            bundle.hash = "patched-" + bundle.hash;
        }
        File.WriteAllText(list, AesCrypto.Encode(JsonHelper.Serialize(bundles)), new UTF8Encoding(false));
    }

    /// <summary>Kills it so long after it has written so many lines.</summary>
    private void Kill(int content, int lines, int milliseconds)
    {
        lines += Told.Length;
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["-method", $"*{nameof(KilledGameTests)}*", "-noLogo"]) { RedirectStandardOutput = true };
        (start.Environment[Profile], start.Environment["VARNO_KILLED_CONTENT"]) = (Folder, $"content{content}");
        using Process game = Process.Start(start)!;
        bool ended = false;
        while (Told.Length < lines && !ended) ended = game.WaitForExit(5);
        ended = ended || game.WaitForExit(milliseconds);
        if (!ended) game.Kill();
        Assert.False(ended, "the game ended by itself: " + game.StandardOutput.ReadToEnd());
        game.WaitForExit();
    }

    private void Play(string content)
    {
        StartServers(content);
        Boot();
        UntilTitle();
        AssetsBundleManager bundles = AssetsBundleManager.Instance;
        Ask<bool>(done => bundles.LoadAssets([.. bundles.GetListNotyetDownload()], () => done(true), AssetsBundleManager.AssetKeepMode.KEEP_NO));
        Login();
    }

    private void PlayUntilKilled()
    {
        int told = Told.Append(0).Max();
        File.AppendAllText(Diary, $"{Begun}\n");
        Play(Path.Combine(Folder, Environment.GetEnvironmentVariable("VARNO_KILLED_CONTENT")!));
        Assert.True(Kept.Servers >= told && Kept.Save >= told, $"{told} was done, {Kept} is kept");
        for (int next = Math.Max(Kept.Servers, Kept.Save) + 1, last = next + 10_000; next < last; next++)
        {
            Ask(new ChangeNicknameReq { Nickname = $"{next}" });
            VarnoPlayerLocalData.Instance.SaveData.Setting.BossChallengePage = next;
            VarnoPlayerLocalData.Instance.Save();
            File.AppendAllText(Diary, $"{next}\n");
        }
    }
}
