using System.Globalization;

namespace Varno.Battle;

/// <summary>Name, health and buffs over a fighter. A foe's bar shows from its first hit on.</summary>
public sealed class ObjInfoBar : PoolBaseObject
{
    /// <summary>The gauge hangs so much lower while a shell is shown above it.</summary>
    private const float Row = 12;
    /// <summary>Between the edge of the picture and the middle of a bar, with a name and without; and how far it comes down for that.</summary>
    private const float NamedEdge = 0.4f, Edge = 0.2f, Lowest = 1.5f;
    private const int Own = 1;
    /// <summary>What a name and its gauge need above another's and beside it, and how fast they make room, in points and points a second.</summary>
    private const float NameRow = 60, Gap = 8, Pace = 400;
    /// <summary>What points that are counted singly look like, by the gauge's row.</summary>
    private static readonly (string Picture, string Colour)[] Points = [("parts/dot", "gold"), ("icons/star", "gold"), ("icons/heart", "copper")];
    /// <summary>Foes, the player's own hero, friends and rivals.</summary>
    private static readonly string[] Colours = ["ember", "porcelain", "mist", "copper"];

    [Bound] private readonly HealthBar health = null!;
    [Bound] private readonly BuffIcons buffs = null!;
    [Bound] private readonly Text nameText = null!, lvText = null!;
    [Bound] private readonly Image spbar = null!, angerbar = null!, ready = null!;
    [Bound] private readonly SceneObject spbg = null!, angerbg = null!, angerback = null!, mark = null!;
    [Bound] private readonly Image[] heart = null!;

    private Vector3 _place;
    private bool _isMeant;
    /// <summary>Half the width of the name and its gauge, and of the level beside it.</summary>
    private float _half;
    /// <summary>How far it hangs above its place so that it lies over nobody else's, and where it goes for that.</summary>
    private float _lift, _goal;

    private CanvasGroup Group => field ??= SceneObject.GetOrAdd<CanvasGroup>();

    protected override void OnCreated()
    {
        this.HearAlways(EventManager.ID.UPDATE_SETTING, UpdateSetting);
        UpdateSetting();
    }

    /// <summary>The player may have switched all bars off; they go on unseen.</summary>
    private void UpdateSetting() => SceneObject.Get<Canvas>()!.ComponentEnabled = _isMeant && VarnoPlayerLocalData.Instance.SaveData.Setting.HpVisible == 1;

    internal void Appear(bool on)
    {
        _isMeant = on;
        UpdateSetting();
    }

    /// <summary>Hangs it at a place of its parent, without buffs. A bar that was left there goes.</summary>
    public void InitBuff(Vector3 place)
    {
        for (int i = Transform.Parent!.ChildCount - 1; i >= 0; i--)
            if (Transform.Parent.Child(i).SceneObject.Get<ObjInfoBar>() is { } old && old != this) StageResManager.RemoveInfoBar(old);
        (_place, _lift) = (place, 0);
        buffs.Hide();
        Stand();
    }

    public void SetPlayBar(int nMaxHp, int nNowHP, string name, int nLV, int barColor)
    {
        // Everybody knows the own name.
        bool named = barColor != Own;
        mark.IsOn = !named && StageUpdate.gbIsNetGame;
        Begin(nMaxHp, nNowHP, barColor, named ? name : "");
        lvText.Value = named && !StageUpdate.gbRegisterPvpPlayer ? nLV.ToString(CultureInfo.InvariantCulture) : "";
        _half = Math.Max(health.SceneObject.Rect!.Rect.Width, nameText.PreferredSize.X) / 2 + lvText.PreferredSize.X;
        Appear(true);
    }

    public void SetEnemyBar(int nMaxHp, int nNowHP)
    {
        Begin(nMaxHp, nNowHP, 0, "");
        lvText.Value = "";
        mark.IsOn = false;
        Appear(false);
    }

    private void Begin(int max, int now, int colour, string name)
    {
        health.Color = Theme.Color(Colours[colour]);
        health.Jump(now, max);
        nameText.Value = name;
        spbg.IsOn = angerbg.IsOn = false;
    }

    /// <summary>Whoever has lost the bar may still tell it something. A ride's is its pilot's, too.</summary>
    private bool IsOf(StageObjBase who) => !IsParked && (Transform.IsBelow(who.Transform) || who is VarnoCharacter { refRideBaseObj: { } ride } && Transform.IsBelow(ride.Transform));

    public void HurtCB(StageObjBase sob)
    {
        if (!IsOf(sob)) RemoveBar(sob);
        else if (sob.Hp > 0)
        {
            health.Show(sob.Hp, sob.MaxHp);
            if (!_isMeant && sob.Hp < sob.MaxHp && sob is not EnemyControllerBase { HidesHealth: true }) Appear(true);
        }
        else
        {
            RemoveBar(sob);
            if (sob is VarnoCharacter hero && hero.objInfoBar == this) hero.objInfoBar = null;
            StageResManager.RemoveInfoBar(this);
        }
    }

    /// <summary>It hears of that fighter no longer.</summary>
    public void RemoveBar(StageObjBase? who)
    {
        if (who is null) return;
        who.HurtActions -= HurtCB;
        who.selfBuffManager.UpdateBuffBar -= UpdateBuffCB;
    }

    public void UpdateBuffCB(PerBuffManager buffs)
    {
        if (buffs.SOB is { } owner && !IsOf(owner))
        {
            RemoveBar(owner);
            return;
        }
        this.buffs.Show(buffs);
        PerBuffManager.BuffStatus sum = buffs.sBuffStatus;
        spbg.IsOn = sum.nEnergyShield > 0;
        spbar.FillAmount = (float)sum.nEnergyShield / Math.Max(1, sum.nEnergyShieldMax);
        angerbg.IsOn = buffs.nMeasureMax > 0;
        if (!angerbg.IsOn) return;
        angerbg.Rect!.AnchoredPosition = spbg.Rect!.AnchoredPosition - new Vector2(0, spbg.IsOn ? Row : 0);
        SKILL_TABLE? single = null;
        bool counts = buffs.SOB is VarnoCharacter { tRefPassiveskill: { } passives } && passives.IsSpecialCount(out single);
        angerbar.SceneObject.IsOn = ready.SceneObject.IsOn = angerback.IsOn = !counts;
        angerbar.FillAmount = (float)buffs.nMeasureNow / buffs.nMeasureMax;
        ready.FillAmount = (float)Saved(buffs) / buffs.nMeasureMax;
        (string picture, string colour) = Points[Math.Clamp(single?.n_TRIGGER_Y ?? 0, 0, Points.Length - 1)];
        for (int i = 0; i < heart.Length; i++)
        {
            heart[i].SceneObject.IsOn = counts && i < buffs.nMeasureNow;
            if (counts) (heart[i].Sprite, heart[i].Color) = (Theme.Picture(picture), Theme.Color(colour));
        }
    }

    /// <summary>The points that pay for something whole: they shine.</summary>
    private static int Saved(PerBuffManager buffs)
    {
        int price = buffs.SOB is VarnoCharacter hero ? Price(hero) : 0;
        return price == 0 ? buffs.nMeasureNow : buffs.nMeasureNow / price * price;
    }

    /// <summary>What a skill costs, or a second shot that comes along with it, or else a passive skill.</summary>
    private static int Price(VarnoCharacter hero)
    {
        foreach (WeaponStruct slot in hero.PlayerSkills)
            foreach (SKILL_TABLE row in slot.FastBulletDatas)
                if (row is { n_MAGAZINE_TYPE: (int)MagazineType.MEASURE, n_USE_COST: > 0 and var cost }) return cost;
        return hero.tRefPassiveskill?.GetGaugePrice() ?? 0;
    }

    protected override void OnLateFrame()
    {
        if (!IsParked) Stand();
    }

    /// <summary>Upright whichever way the fighter turns, as large as the signs at the picture's edges, and below its upper edge while he stands high up there. In talks it is away.</summary>
    private void Stand()
    {
        Group.Alpha = HasPicture.Rest;
        Transform.Rotation = Quaternion.Identity;
        Transform.LocalPosition = _place;
        float point = 2 * StageHelper.Instance.fCameraHHalf / UiSpace.CanvasSize.Y;
        MakeRoom(point);
        if (CameraControl.StillPlace is { } eye)
        {
            float above = Transform.Position.Y + (nameText.Value.Length > 0 ? NamedEdge : Edge) - eye.Y - StageHelper.Instance.fCameraHHalf;
            Transform.Position -= Vector3.UnitY * Math.Clamp(above, 0, Lowest);
        }
        Transform.LocalScale = new(point);
    }

    /// <summary>Where players stand close together, names go above those of whoever came before. The own bar stays where it is.</summary>
    private void MakeRoom(float point)
    {
        Vector3 home = Transform.Position;
        _goal = home.Y;
        if (nameText.Value.Length == 0) return;
        while (InTheWay() is { } other) _goal = other._goal + NameRow * point;
        float way = _goal - home.Y - _lift, step = Pace * point * GameTime.Delta;
        _lift += Math.Clamp(way, -step, step);
        Transform.Position = home + Vector3.UnitY * _lift;

        ObjInfoBar? InTheWay()
        {
            bool isLater = false;
            foreach (VarnoCharacter player in Fight.Now.Players)
            {
                if (player.objInfoBar == this) isLater = true;
                else if (player.objInfoBar is { _isMeant: true } bar && (!isLater || player.IsLocalPlayer)
                    && MathF.Abs(bar.Transform.Position.X - home.X) < (bar._half + _half + Gap) * point && MathF.Abs(bar._goal - _goal) < (NameRow - 1) * point) return bar;
            }
            return null;
        }
    }
}
