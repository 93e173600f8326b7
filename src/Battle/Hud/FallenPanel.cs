namespace Varno.Battle;

/// <summary>Asks a fallen player whether he goes on, or tells that the stage is lost.</summary>
public sealed class FallenPanel : Component
{
    [Bound] private readonly Text fallenTitle = null!, fallenText = null!, fallenCount = null!;
    [Bound] private readonly SceneObject fallenPrice = null!, fallenShade = null!, fallenPlate = null!, fallenTiri = null!;
    [Bound] private readonly Image fallenIcon = null!;
    [Bound] private readonly Button riseBtn = null!, leaveBtn = null!, guideBtn = null!;

    /// <summary>What is heard each second: his own rise comes nearer, or everybody's end.</summary>
    private const int Rises = 10, Fails = 4;
    /// <summary>Seconds in which it comes, and a key or a press that was meant for the fight leads nobody home.</summary>
    private const float Rest = 1;
    /// <summary>Seconds for which a gamepad's A, which also jumps, must have been let go before it answers.</summary>
    private const float LetsGo = 0.4f;

    private Revivals? _company;
    private HeroWait _rises = new();
    private float _fails;
    private bool _areAllDown;
    private int _shown;
    private double _since;

    internal bool Rests => GameTime.RealNow - _since <= Rest;

    /// <summary>Whether keys may answer. In company whoever can't pay only has to wait: the one way to press would lead him away from his friends.</summary>
    internal bool TakesKeys => SceneObject.IsOn && !Rests && (_company is null || riseBtn.Interactable);

    /// <summary>Whoever still jumps hasn't read what he is asked.</summary>
    internal void RestOn() => _since = Math.Max(_since, GameTime.RealNow - Rest + LetsGo);

    /// <summary>Nobody goes on.</summary>
    public bool IsLost { get; private set; }

    /// <summary>The stage is lost before somebody gets up who still waits so long.</summary>
    internal bool IsTooLate(float rise) => IsLost || _company is not null && _areAllDown && rise >= _fails;

    /// <summary>The way home, for whoever is alone and can't pay. In company he only has to wait.</summary>
    public Button? OnlyWay => SceneObject.IsOn && _company is null && !riseBtn.Interactable && leaveBtn.Interactable && !Rests ? leaveBtn : null;

    /// <summary>Once the stage is lost, or nobody could pay, there is nothing left to decide: whoever goes back leaves.</summary>
    internal Button? WayBack => IsLost && TakesKeys && leaveBtn.Interactable ? leaveBtn : OnlyWay;

    /// <summary>In company everybody gets up by himself after a while, unless all lie on the ground for too long. An item spares the wait.</summary>
    internal void AskInCompany(Revivals company, HeroWait rises)
    {
        Ask();
        Stand(aside: true);
        (_company, _rises, _fails, _areAllDown, _shown) = (company, rises, VarnoConst.CORP_FAILED_TIME, false, -1);
        riseBtn.Interactable = ShowPrice() > 0;
        Count(0);
    }

    protected override void OnFrame()
    {
        if (_company is not null) Count(StageUpdate.Passed);
    }

    private void Count(float passed)
    {
        BattleInfoUI hud = BattleInfoUI.Instance!;
        if (StageUpdate.GetMainPlayerVC() is { Hp: > 0 })
        {
            hud.CloseContinueUI();
            return;
        }
        if (Outcome.IsWon) _rises.Left = 0;
        bool allDown = StageUpdate.IsAllPlayerDead(true) && !_company!.Any;
        if (allDown != _areAllDown) (_areAllDown, _fails, _shown) = (allDown, VarnoConst.CORP_FAILED_TIME, -1);
        if (allDown) _fails -= passed;
        if (_rises.Left <= 0)
        {
            Close();
            hud.StartSendRebornMsgCoroutine((int)Revivals.Price.Patience);
        }
        else if (allDown && _fails <= 0 && StageUpdate.bIsHost) hud.ShowStageLostByContinueRoot();
        else Write((int)MathF.Ceiling(allDown ? Math.Max(0, _fails) : _rises.Left));
    }

    private void Write(int seconds)
    {
        if (seconds == _shown) return;
        if (_shown >= 0 && seconds > 0) AudioManager.Instance.PlayBattleSE(_areAllDown ? Fails : Rises);
        _shown = seconds;
        string rises = Say("AUTO_REBOOT_COUNTDOWN", (int)MathF.Ceiling(_rises.Left));
        fallenTitle.Value = _areAllDown ? Say("BATTLE_ALL_DOWN", seconds) : rises;
        // Nobody reads of a rise that would come too late. There is room for one line.
        fallenText.Value = ((_areAllDown && !IsTooLate(_rises.Left) ? rises : "") + StarThatStays()).TrimStart().Replace("\n", " · ", StringComparison.Ordinal);
    }

    /// <summary>In the middle, or, while others fight on and he may watch them, below the floor.</summary>
    private void Stand(bool aside)
    {
        RectTransform place = fallenPlate.Rect!;
        place.AnchorMin = place.AnchorMax = place.Pivot = aside ? default : new(0.5f, 0.5f);
        place.AnchoredPosition = aside ? new(48, 16) : new(0, -36);
        place.SizeDelta = new(1240, aside ? 312 : 440);
        fallenShade.IsOn = fallenTiri.IsOn = !aside;
    }

    /// <summary>The next one costs nothing while the player is new, later one item.</summary>
    public void Ask()
    {
        string item = VarnoTableHelper.Instance.GetItemName(VarnoConst.ITEMID_CONTINUE);
        int owned = ShowPrice();
        bool isFree = PlayerHelper.Instance.GetLV() < VarnoConst.FREE_CONTINUE_RANK;
        string costs = isFree ? Say("BATTLE_CONTINUE_CONTENT_FREE", VarnoConst.FREE_CONTINUE_RANK) : Say("BATTLE_CONTINUE_CONTENT", item);
        Show("BATTLE_CONTINUE_TITLE", costs + StarThatStays());
        fallenPrice.IsOn = !isFree;
        (riseBtn.SceneObject.IsOn, guideBtn.SceneObject.IsOn) = (true, false);
        // Whoever is in his very first stage can't leave it yet.
        (riseBtn.Interactable, leaveBtn.Interactable) = (isFree || owned > 0, PlayerNetManager.Instance.dicStage.Count > 0);
    }

    /// <summary>However somebody gets up, he may lose a star by that.</summary>
    private static string StarThatStays() => StageUpdate.Running is { } stage && new StageStars(stage).OneStaysDown ? "\n" + Say("BATTLE_CONTINUE_STAR") : "";

    /// <summary>What it takes to get up, and how many of it the player has.</summary>
    private int ShowPrice()
    {
        int owned = PlayerHelper.Instance.GetItemValue(VarnoConst.ITEMID_CONTINUE);
        if (VarnoTableHelper.Instance.GetItem(VarnoConst.ITEMID_CONTINUE, out ITEM_TABLE? item)) fallenIcon.Load(AssetBundleScriptableObject.Instance.GetIconItem(item.s_ICON), item.s_ICON, Color.White);
        fallenCount.Value = Say("SHOW_ITEM_COUNT", owned);
        fallenPrice.IsOn = true;
        return owned;
    }

    /// <summary>Where all fight one boss, nothing is lost: what somebody has done there counts. Whoever was late needn't be stronger.</summary>
    public void ShowLost(bool counts, bool isLate)
    {
        (IsLost, _company) = (true, null);
        if (counts) Show("RESULT_OVER", Say("BATTLE_SHARE_TIP"));
        else Show("MISSION_FAILED_TITLE", Say(isLate ? "MISSION_FAILED_LATE" : "MISSION_FAILED_TIP"));
        fallenPrice.IsOn = false;
        (riseBtn.SceneObject.IsOn, guideBtn.SceneObject.IsOn) = (false, true);
        leaveBtn.Interactable = guideBtn.Interactable = true;
    }

    /// <summary>One answer is enough. Once the stage is lost only the way home is left, and nobody closes that.</summary>
    public void Close() => (SceneObject.IsOn, _company) = (IsLost && StageUpdate.Running is { IsEnd: true }, null);
    public void Wait() => riseBtn.Interactable = leaveBtn.Interactable = guideBtn.Interactable = false;

    private void Show(string title, string text)
    {
        if (!SceneObject.IsOn)
        {
            // In company it covers the stick: whoever still pushes that doesn't leave his friends.
            CanvasGroup whole = SceneObject.GetOrAdd<CanvasGroup>();
            whole.BlocksRaycasts = false;
            whole.FadeIn(Rest).IgnoreTimeScale().OnComplete(() => whole.BlocksRaycasts = true);
        }
        (SceneObject.IsOn, _since) = (true, GameTime.RealNow);
        Stand(aside: false);
        (fallenTitle.Value, fallenText.Value) = (Say(title), text);
    }

    private static string Say(string key, params object[] values) => LocalizationManager.Instance.GetStr(key, values);
}
