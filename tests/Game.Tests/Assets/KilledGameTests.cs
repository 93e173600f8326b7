/*
 * Runs the game in child processes of this same test program, kills each after a number of diary
 * lines and a random delay, and at the end looks at what has survived. The variable named by
 * Profile decides the role: without it the test does the killing, with it the test plays on in the
 * folder it names. Both sides meet in the diary, where the game notes its state and, before each
 * step, also the state that should follow. Check compares the real state with the last such line,
 * in each new game after its login and once more at the end.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace Varno.Game.Tests;

/// <summary>The game and its servers, killed as a player's machine might: while they start, patch, buy, draw, claim and save.</summary>
[Trait("takes", "25 s")]
public sealed class KilledGameTests() : ServedGame(Environment.GetEnvironmentVariable(Profile))
{
    private const string Profile = "VARNO_KILLED_PROFILE", Kills = "VARNO_KILLS", Begun = "begun", Supplied = "supplied";
    /// <summary>
    /// StartUp and SomeSteps are upper bounds in milliseconds for the random delay before a kill;
    /// Present is the number of Flakes in each of the Letters.
    /// </summary>
    private const int FewKills = 5, StartUp = 1500, SomeSteps = 150, Letters = 30, Present = 7, Coppers = 1, Crystals = 2, Flakes = 200003, TenPots = 203;

    /// <summary>What the player has, how often the kiln was opened and what may have come out of it, and the local save.</summary>
    private readonly record struct Goods(int Coppers, int Crystals, int Flakes, int Letters, int Save, int Pots, int Prizes)
    {
        /// <summary>
        /// The order has to match the one in Read, which puts the seven numbers back by position.
        /// </summary>
        public override string ToString() => string.Join(' ', Coppers, Crystals, Flakes, Letters, Save, Pots, Prizes);

        /// <summary>
        /// Any other count of numbers gives a default of zeros; text that is no number throws, so a
        /// line with '&gt;' has to be split first.
        /// </summary>
        public static Goods Read(string line) =>
            line.Split(' ').Select(n => int.Parse(n, CultureInfo.InvariantCulture)).ToArray() is [var a, var b, var c, var d, var e, var f, var g] ? new(a, b, c, d, e, f, g) : default;
    }

    private string Diary => Path.Combine(Folder, "diary");
    /// <summary>What the game has noted, in whole lines: what it has, and before each step also what it will have then.</summary>
    private string[] Noted => File.Exists(Diary) ? File.ReadAllText(Diary).Split('\n')[..^1] : [];

    /// <summary>
    /// The line break is written last, and Noted drops whatever follows the last break, so a line
    /// cut off by a kill isn't read as a state.
    /// </summary>
    private void Note(string line) => File.AppendAllText(Diary, line + "\n");

    /// <summary>
    /// Save counts local saves in a setting that serves as a counter here. Prizes adds the
    /// characters, weapons, cards and equipment to the stacks of all items but the three counted on
    /// their own.
    /// </summary>
    private static Goods Now() => new(PlayerHelper.Instance.GetItemValue(Coppers), PlayerHelper.Instance.GetItemValue(Crystals), PlayerHelper.Instance.GetItemValue(Flakes),
        Ask(new RetrieveMailListReq()).MailList.Count, VarnoPlayerLocalData.Instance.SaveData.Setting.BossChallengePage,
        Net.dicGacha.Values.Sum(opened => opened.netGachaEventRecord!.TotalDrawCount),
        Net.dicCharacter.Count + Net.dicWeapon.Count + Net.dicCard.Count + Net.dicEquip.Count + Net.dicItem.Where(item => item.Key is not (Coppers or Crystals or Flakes)).Sum(item => item.Value.netItemInfo!.Stack));

    /// <summary>With VARNO_KILLS=100 it takes a few minutes.</summary>
    [Fact]
    public void Nothing_is_lost_or_doubled_whenever_the_game_is_killed()
    {
        if (Environment.GetEnvironmentVariable(Profile) is not null)
        {
            PlayUntilKilled();
            return;
        }
        CopyContent("content0");
        Patch(CopyContent("content1"));
        // Content changes after every four kills: with five, kills 0 to 3 run on content0, kill 4
        // on content1, and the last Play returns to content0, so there is something to fetch in
        // both directions.
        int kills = int.TryParse(Environment.GetEnvironmentVariable(Kills), out int wanted) ? wanted : FewKills;
        // The fixed seed gives the same line counts and delays in each run, though where a kill
        // lands still depends on the machine's speed.
        var random = new Random(5);
        // Every fourth time while it starts and patches, else while it plays.
        for (int i = 0; i < kills; i++)
            if (i % 4 == 1) Kill(i / 4 % 2, 1, random.Next(StartUp));
            else Kill(i / 4 % 2, random.Next(3, 12), random.Next(SomeSteps));

        Restart();
        Play(Path.Combine(Folder, "content0"));
        Check();
        // Without a single noted step, Check would have had nothing of weight to compare and the
        // test would pass for no reason.
        Assert.Contains(Noted, line => line.Contains('>', StringComparison.Ordinal));
        Assert.Equal(0, AssetsBundleManager.Instance.GetSizeNotyetDownload());
        Assert.DoesNotContain(Said, line => line.Contains("can't be read", StringComparison.Ordinal));
        Assert.DoesNotContain(Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories), f => Path.GetExtension(f) is ".part" or ".new" or ".damaged");
    }

    /// <summary>A step that was noted but not ended has happened as a whole or not at all.</summary>
    private void Check()
    {
        // Begun says nothing about the state and is passed over. After Supplied the database may
        // or may not have been changed, so there is no state to hold the game to.
        if (Array.FindLast(Noted, line => line != Begun) is not { } last || last == Supplied) return;
        // A line "a>b" gives two allowed states, a plain line one, in which case the first and the
        // last are the same.
        Goods[] fine = [.. last.Split('>').Select(Goods.Read)];
        Goods now = Now();
        // What comes out of the kiln is chance, but each opening brings something.
        if (now.Pots > fine[0].Pots && now.Prizes >= fine[^1].Prizes) now = now with { Prizes = fine[^1].Prizes };
        // For openings noted as 10 pots and 40 prizes before, 20 and 50 after, a find of 20 and 53
        // was lowered to 50 above and passes, while 20 and 49 matches neither state.
        Assert.Contains(now, fine);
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
            // Taken after the line was appended, so that the list describes the file as it will be
            // served.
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
            // ReadBytes works in place: this call undoes the encoding under the old crc, and the
            // next applies the one for the crc raised by one, which the list then carries.
            AssetBundleStream.ReadBytes(AssetBundleStream.GenerateBytes(bundle.crc), bytes);
            AssetBundleStream.ReadBytes(AssetBundleStream.GenerateBytes(++bundle.crc), bytes);
            File.WriteAllBytes(file, bytes);
            // Bundles are kept under their hash, so a new hash makes the copy from the other
            // content useless and forces a download.
            bundle.hash = "patched-" + bundle.hash;
        }
        File.WriteAllText(list, AesCrypto.Encode(JsonHelper.Serialize(bundles)), new UTF8Encoding(false));
    }

    /// <summary>Kills it so long after it has written so many lines.</summary>
    private void Kill(int content, int lines, int milliseconds)
    {
        // Turns the wanted number of new lines into a length of the whole diary: with 20 lines
        // there and 5 wanted, the wait ends at 25.
        lines += Noted.Length;
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["-method", $"*{nameof(KilledGameTests)}*", "-noLogo"]) { RedirectStandardOutput = true };
        (start.Environment[Profile], start.Environment["VARNO_KILLED_CONTENT"]) = (Folder, $"content{content}");
        using Process game = Process.Start(start)!;
        // The wait below looks at the diary about every 5 milliseconds; WaitForExit is both the
        // pause and the test whether the game is gone.
        bool ended = false;
        while (Noted.Length < lines && !ended) ended = game.WaitForExit(5);
        ended = ended || game.WaitForExit(milliseconds);
        if (!ended) game.Kill();
        // The playing side loops without end, so an exit of its own means that something in it
        // failed; its output then tells what.
        Assert.False(ended, "the game ended by itself: " + game.StandardOutput.ReadToEnd());
        // The next game uses the same folder, so this one has to be gone entirely before the
        // method returns.
        game.WaitForExit();
    }

    private void Play(string content)
    {
        StartServers(content);
        Boot();
        UntilTitle();
        AssetsBundleManager bundles = AssetsBundleManager.Instance;
        // Ask holds the game here until the callback has come, so that all outstanding bundles are
        // fetched before the login.
        Ask<bool>(done => bundles.LoadAssets([.. bundles.GetListNotyetDownload()], () => done(true), AssetsBundleManager.AssetKeepMode.KEEP_NO));
        Login();
    }

    private void PlayUntilKilled()
    {
        // Noted before anything starts, so that a kill that waits for one line falls into the
        // start-up and patching.
        Note(Begun);
        Play(Path.Combine(Folder, Environment.GetEnvironmentVariable("VARNO_KILLED_CONTENT")!));
        // This has to come before Supply, which overwrites the very state that is to be compared.
        Check();
        while (true)
        {
            // Noted before the database is touched; a kill in the middle of Supply then leaves a
            // line that Check doesn't compare.
            Note(Supplied);
            Supply();
            // Supply has changed the database behind the game's back, and the new login brings
            // those values in.
            Login();
            // The steps below compute from the last line of the diary, so a plain state has to
            // stand there first.
            Note($"{Now()}");
            foreach (NetMailInfo letter in Ask(new RetrieveMailListReq()).MailList)
            {
                Buy();
                Open();
                Step(g => g with { Flakes = g.Flakes + Present, Letters = g.Letters - 1 }, () => Ask(new RetrieveMailItemReq { MailIDList = [letter.MailID] }));
                Step(g => g with { Save = g.Save + 1 }, () =>
                {
                    VarnoPlayerLocalData.Instance.SaveData.Setting.BossChallengePage++;
                    VarnoPlayerLocalData.Instance.Save();
                });
            }
        }
    }

    /// <summary>Coppers for crystals, as often as a day allows.</summary>
    private void Buy()
    {
        // A player without an entry has bought nothing today and counts as 0.
        int bought = Net.dicCharge.GetValueOrDefault((int)ChargeType.Gold)?.netChargeInfo?.Count ?? 0;
        (int cost, int amount) = Refills.Next(Data.BUYSTEP_TABLE_DICT[(int)ChargeType.Gold], bought);
        // No cost means that there is no purchase left for today; nothing is noted then, and the
        // last line stays valid for the next step.
        if (cost > 0) Step(g => g with { Coppers = g.Coppers + amount, Crystals = g.Crystals - cost }, () => Ask(new ChargeEnergyReq { ChargeType = (sbyte)ChargeType.Gold }));
    }

    /// <summary>Ten openings of the kiln at a time.</summary>
    private void Open()
    {
        // The crystals and pots are exact, but ten prizes more are only the least that ten
        // openings bring.
        Goods before = Goods.Read(Noted[^1]), least = before with { Crystals = before.Crystals - Data.GACHALIST_TABLE_DICT[TenPots].n_COIN_MOUNT, Pots = before.Pots + 10, Prizes = before.Prizes + 10 };
        Note($"{before}>{least}");
        Ask(new GachaReq { GachaEventID = TenPots });
        // The real state is noted instead of the least one, since the next step has to start from
        // what chance has given.
        Note($"{Now()}");
    }

    private void Step(Func<Goods, Goods> change, Action step)
    {
        // The last line has to be a plain state, which each finished step leaves behind. The state
        // after it is noted as computed and not measured, so a wrong one shows only in a later
        // Check.
        Goods before = Goods.Read(Noted[^1]), after = change(before);
        Note($"{before}>{after}");
        step();
        Note($"{after}");
    }

    /// <summary>Crystals to spend, purchases for today and letters to open, for as long as a game may last.</summary>
    private void Supply()
    {
        // Without pooling, disposing the connection really closes the file that the server uses
        // too.
        using var db = new SqliteConnection($"Data Source={Path.Combine(Folder, "server", "players.db")};Pooling=False");
        db.Open();
        using SqliteCommand command = db.CreateCommand();
        // The first row is read and the update below has no WHERE, so this counts on a single
        // player.
        command.CommandText = "SELECT state FROM players";
        JsonNode state = JsonNode.Parse((string)command.ExecuteScalar()!)!;
        state["Items"]!["2"]!["Stack"] = 100_000;
        // With no charges on record, Buy begins again at the first purchase of the day.
        state["Charges"] = new JsonObject();
        int first = (int)state["LastMail"]!;
        // With a last letter 10 and 30 new ones, the numbers run from 11 to 40 and this becomes
        // 40, so no number is given twice. Letters still unopened are replaced.
        state["LastMail"] = first + Letters;
        state["Mails"] = new JsonArray([.. Enumerable.Range(first + 1, Letters).Select(id => JsonNode.Parse(JsonHelper.Serialize(
            new NetMailInfo { MailID = id, RecycleTime = int.MaxValue, AttachmentType1 = (sbyte)RewardType.Item, AttachmentID1 = Flakes, AttachmentAmount1 = Present })))]);
        command.CommandText = "UPDATE players SET state = $s";
        command.Parameters.AddWithValue("$s", state.ToJsonString());
        command.ExecuteNonQuery();
    }
}
