using System.Text.RegularExpressions;

namespace Varno.Content.Tests;

/// <summary>Somebody who touches whatever there is, most of all what he hasn't touched yet, and waits for nothing. VARNO_TOUCHES lets him go on for longer.</summary>
[Trait("takes", "10 s")]
public sealed partial class CarelessPlayerTests : ServedGame
{
    private static readonly int Touches = int.Parse(Environment.GetEnvironmentVariable("VARNO_TOUCHES") ?? "400", System.Globalization.CultureInfo.InvariantCulture);
    private static readonly string[] Keys = ["Left", "Right", "Up", "Down", "A", "S", "D", "Q", "E", "R"];

    private readonly Dictionary<string, int> _touched = [];
    private readonly List<string> _trail = [];
    private Random _random = null!;

    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4)]
    public void Nothing_breaks_in_careless_hands(int seed)
    {
        _random = new(seed);
        Start();
        Login();
        if (seed > 1) Enrich(20 * seed);
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.DEFAULT);
        for (int i = 0; i < Touches; i++)
        {
            // He has told the game to forget everything; it ends with that.
            if (Save.CurrentPlayerID == VarnoPlayerLocalData.DefaultPlayerID) return;
            if (_random.Next(300) == 0) Interrupt();
            if (Battle.StageUpdate.GetMainPlayerVC() is not null) Press(Keys[_random.Next(Keys.Length)], _random.Next(60));
            if (_random.Next(20) == 0) Press("Escape", 2);
            else Touch();
            Frames(_random.Next(4) == 0 ? 1 : _random.Next(60));
            if (Said.Find(line => line.StartsWith("error", StringComparison.Ordinal)) is { } error) Assert.Fail(After(error));
            if (Scenes.FindAll<Text>().FirstOrDefault(text => text.IsWorking && Unfinished().IsMatch(text.Value)) is { } odd) Assert.Fail(After(odd.Value));
        }
        Assert.True(_touched.Count > 40, After("there was little to touch"));
    }

    private string After(string fault) => $"{fault}\nafter {string.Join(", ", _trail.TakeLast(20))}";

    /// <summary>Many screens show nothing to a beginner.</summary>
    private void Enrich(int level)
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP);
        Some(Data.ITEM_TABLE_DICT.Keys, RewardType.Item, 100);
        Some(Data.CHARACTER_TABLE_DICT.Values.Where(row => row.n_ENABLE_FLAG != 0).Select(row => row.n_ID), RewardType.Character);
        Some(Data.WEAPON_TABLE_DICT.Values.Where(row => row.n_ENABLE_FLAG != 0).Select(row => row.n_ID), RewardType.Weapon);
        Some(Data.CARD_TABLE_DICT.Keys, RewardType.Card);
        Some(Data.DISC_TABLE_DICT.Keys, RewardType.Chip);

        void Some(IEnumerable<int> all, RewardType type, int amount = 1)
        {
            foreach (int id in all.Where(_ => _random.Next(4) == 0).Take(60)) Give(type, id, amount);
        }
    }

    /// <summary>Another day, another program in front, another language.</summary>
    private void Interrupt()
    {
        int what = _random.Next(3);
        _trail.Add(what switch { 0 => "a new day", 1 => "a look elsewhere", _ => "another language" });
        if (what == 0) WallClock.Set(WallClock.UtcNow.AddDays(1));
        else if (what == 2) LocalizationManager.Instance.ChooseLanguage(_random.Next(2) == 0 ? Language.GER : Language.Japanese);
        else
        {
            AppEvents.Pause(true);
            AppEvents.Pause(false);
        }
    }

    private void Press(string key, int frames)
    {
        if (key == "Escape") _trail.Add(key);
        Keyboard.Feed(key, true);
        Frames(1 + frames);
        Keyboard.Feed(key, false);
        Frames();
    }

    private void Touch()
    {
        (string Name, Vector2 At)[] all = [.. Scenes.FindAll<Selectable>().Where(button => button.IsWorking && UiInput.HitTest(Middle(button))?.Transform.IsBelow(button.Transform) == true)
            .Select(button => (Name(button), Middle(button)))];
        (string name, Vector2 at) = all.Length == 0 || _random.Next(20) == 0
            ? ("somewhere", new(_random.Next(Screen.Width), _random.Next(Screen.Height)))
            : all.MinBy(place => _touched.GetValueOrDefault(place.Name) + _random.Next(6));
        _touched[name] = _touched.GetValueOrDefault(name) + 1;
        _trail.Add(name);
        Pointers.Feed(0, at, false);
        Frames();
        Pointers.Feed(0, at, true);
        Frames(2);
        Pointers.Feed(0, at, false);
        Frames(2);
    }

    private static Vector2 Middle(Selectable button) => UiSpace.ToScreen(button.SceneObject.Rect!.ToWorld(new(button.SceneObject.Rect.Rect.Center, 0)));

    private static string Name(Selectable button) => $"{button.SceneObject.GetAbove<VarnoUIBase>()?.SceneObject.Name}/{button.SceneObject.Name}";

    /// <summary>A key instead of its text, or a place without its value.</summary>
    [GeneratedRegex(@"\b[A-Z]{3,}[A-Z0-9]*_[A-Z0-9_]{3,}\b|\{[0-9]")]
    private static partial Regex Unfinished();
}
