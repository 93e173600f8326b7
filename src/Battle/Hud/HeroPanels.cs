using System.Globalization;

namespace Varno.Battle;

/// <summary>Portrait, name and health of everybody who plays: the local player's large and first, the others below in the order they came.</summary>
public sealed class HeroPanels : Component
{
    [Bound] private readonly HeroSlot[] slots = null!;

    private readonly List<VarnoCharacter> _heroes = [];
    /// <summary>How long each of them still lies there, whichever place shows it.</summary>
    private readonly Dictionary<string, HeroWait> _waits = [];

    protected override void OnRemoved()
    {
        foreach (VarnoCharacter hero in _heroes) hero.HurtActions -= HurtCBPlayer;
    }

    /// <summary>A hero has come, or has come back; a player's new hero takes the place of the old one.</summary>
    public void Add(VarnoCharacter hero)
    {
        int at = _heroes.FindIndex(h => h == hero || h.sPlayerID == hero.sPlayerID);
        if (at < 0 && _heroes.Count == slots.Length) return;
        if (at >= 0) _heroes[at].HurtActions -= HurtCBPlayer;
        hero.HurtActions += HurtCBPlayer;
        if (at < 0) _heroes.Add(hero);
        else _heroes[at] = hero;
        UpdatePlayerInfo();
    }

    public void Remove(VarnoCharacter hero)
    {
        hero.HurtActions -= HurtCBPlayer;
        if (!_heroes.Remove(hero)) return;
        _waits.Remove(hero.sPlayerID);
        UpdatePlayerInfo();
    }

    /// <summary>The seconds until somebody who has fallen gets up.</summary>
    internal HeroWait WaitOf(string player) => _waits.TryGetValue(player, out HeroWait? wait) ? wait : _waits[player] = new();

    /// <summary>Somebody's portrait or health lies there.</summary>
    internal bool Covers(Vector2 screen)
    {
        foreach (HeroSlot slot in slots)
            if (slot.SceneObject.IsOn && FoeHints.Holds(slot.SceneObject.Rect!, screen)) return true;
        return false;
    }

    private void UpdatePlayerInfo()
    {
        for (int i = 0; i < slots.Length; i++) slots[i].SceneObject.IsOn = false;
        foreach (VarnoCharacter hero in _heroes) SlotOf(hero)?.Show(hero, WaitOf(hero.sPlayerID));
    }

    /// <summary>The first is kept for the local player, even before he comes.</summary>
    private HeroSlot? SlotOf(VarnoCharacter hero)
    {
        int place = 0;
        if (!IsOwn(hero))
            foreach (VarnoCharacter other in _heroes)
            {
                if (!IsOwn(other)) place++;
                if (other == hero) break;
            }
        return place < slots.Length ? slots[place] : null;
    }

    private static bool IsOwn(VarnoCharacter hero) => hero.sPlayerID == GameServerService.Instance.PlayerIdentify;

    private void HurtCBPlayer(StageObjBase who)
    {
        if (who is VarnoCharacter hero && _heroes.Contains(hero)) SlotOf(hero)?.ShowHealth(hero);
    }
}

/// <summary>One of them.</summary>
public sealed class HeroSlot : Component
{
    [Bound] private readonly Image headicon = null!;
    [Bound] private readonly Text nameText = null!;
    [Bound(Optional = true)] private readonly Text? score, hpText;
    [Bound] private readonly HealthBar playerhp = null!;
    [Bound] private readonly SceneObject BgMaskImg = null!;
    [Bound] private readonly Text reborntime = null!;

    private const float Low = 0.3f;

    private string _portrait = "";
    private VarnoCharacter? _hero;
    private HeroWait _wait = new();
    private int _second = -1;

    internal void Show(VarnoCharacter hero, HeroWait wait)
    {
        SceneObject.IsOn = true;
        (_hero, _wait) = (hero, wait);
        PlayerBuilder.PlayerBuildParam build = hero.SetPBP;
        string icon = "icon_" + (Data.SKIN_TABLE_DICT.GetValueOrDefault(build.CharacterSkinID)?.s_ICON ?? hero.CharacterData?.s_ICON);
        if (_portrait != icon) headicon.Load(AssetBundleScriptableObject.Instance.GetIconCharacter(_portrait = icon), icon, Color.White);
        nameText.Value = hero.sPlayerName;
        if (score is not null)
            score.Value = build.BattlePower.Grouped();
        playerhp.Jump(hero.Hp, hero.MaxHp);
        ShowNumber(hero);
        ShowFall(hero);
    }

    internal void ShowHealth(VarnoCharacter hero)
    {
        playerhp.Show(hero.Hp, hero.MaxHp);
        ShowNumber(hero);
        ShowFall(hero);
    }

    /// <summary>Who has little left sees red. The number is dark on the pale bar, and pale on the other.</summary>
    private void ShowNumber(VarnoCharacter hero)
    {
        bool low = hero.Hp < Low * hero.MaxHp;
        playerhp.Color = Theme.Color(low ? "ember" : "porcelain");
        if (hpText is null) return;
        hpText.Value = Math.Max(0, hero.Hp).Grouped();
        (string ink, string edge) = low ? ("porcelain", "ink") : ("ink", "porcelain");
        (hpText.Color, hpText.Style) = (Theme.Color(ink), hpText.Style with { EdgeColor = Theme.Color(edge) });
    }

    /// <summary>In company a number tells when somebody gets up.</summary>
    private void ShowFall(VarnoCharacter hero)
    {
        _wait.Follow(hero);
        Write();
    }

    protected override void OnFrame()
    {
        _wait.Pass(StageUpdate.Passed);
        // Whoever lies on the ground is dark, and whoever is away.
        BgMaskImg.IsOn = _hero is { } hero && (hero.Hp < 1 || !VarnoBattleServerManager.Instance.CheckPlayerIsInGame(hero.sPlayerID));
        Write();
    }

    private void Write()
    {
        int second = BattleInfoUI.Instance?.IsTooLate(_wait.Left) == true ? 0 : (int)MathF.Ceiling(_wait.Left);
        if (second == _second) return;
        _second = second;
        reborntime.Value = second > 0 ? second.ToString(CultureInfo.InvariantCulture) : "";
    }
}

/// <summary>How long somebody who has fallen still waits.</summary>
internal sealed class HeroWait
{
    private bool _isDown;
    private float _lies;

    public float Left { get; set; }

    public void Follow(VarnoCharacter hero)
    {
        bool fell = hero.Hp < 1 && !_isDown;
        _isDown = hero.Hp < 1;
        if (fell) (Left, _lies) = (StageUpdate.gbGeneratePvePlayer ? VarnoConst.CORP_AUTO_CONTINUE : StageUpdate.IsFlagFight ? VarnoConst.PVP_3VS3_CONTINUE_TIME : 0, Death.BodyStays);
    }

    /// <summary>Nobody waits for his rise before his fall is over.</summary>
    public void Pass(float seconds)
    {
        if (_isDown && (_lies -= seconds) <= 0) Left = Math.Max(0, Left - seconds);
    }
}
