using System.Globalization;

namespace Varno.Battle;

/// <summary>The buffs of a fighter: a picture each, with its count and a shade that grows as its time passes.</summary>
public sealed class BuffIcons : Component
{
    private const int Columns = 4, Step = 55;

    [Bound] private readonly BuffIcon cell = null!;

    private readonly List<BuffIcon> _icons = [];

    public void Show(PerBuffManager buffs)
    {
        int place = 0;
        foreach (PerBuff buff in buffs.listBuffs)
        {
            if (!buff.IsBuffOk || buff.refCTable.s_ICON.IsNullString()) continue;
            if (place == _icons.Count) _icons.Add(cell.SceneObject.Copy(Transform).Get<BuffIcon>()!);
            BuffIcon icon = _icons[place];
            icon.SceneObject.Rect!.AnchoredPosition = new(place % Columns * Step, -(place / Columns) * Step);
            icon.SceneObject.IsOn = true;
            icon.Show(buff);
            place++;
        }
        Hide(place);
    }

    public void Hide(int from = 0)
    {
        for (int i = from; i < _icons.Count; i++) _icons[i].SceneObject.IsOn = false;
    }
}

/// <summary>One of them.</summary>
public sealed class BuffIcon : Component
{
    [Bound] private readonly Image icon = null!, mask = null!;
    [Bound] private readonly Text count = null!;

    private string _name = "";
    private int _count = -1;

    internal void Show(PerBuff buff)
    {
        CONDITION_TABLE row = buff.refCTable;
        if (_name != row.s_ICON) icon.Load(AssetBundleScriptableObject.Instance.GetIconSkill(_name = row.s_ICON), row.s_ICON, Color.White);
        // The shade is as round as the picture below it.
        mask.Sprite = icon.Sprite;
        // Between players a stun is shorter.
        float lasts = row.n_DURATION;
        if (VarnoBattleServerManager.Instance.IsPvp && buff.Kind == PerBuffManager.BUFF_TYPE.DEBUFF_STOP_ACT) lasts *= VarnoConst.PVP_STUN_MODIFY / 100f;
        mask.FillAmount = lasts > 0 ? Math.Clamp((lasts - buff.fDuration) / lasts, 0, 1) : 0;
        int stack = buff.Kind == PerBuffManager.BUFF_TYPE.BUFF_ENERGY_SHIELD ? 0 : buff.nStack;
        if (_count == stack) return;
        _count = stack;
        count.Value = stack > 0 ? stack.ToString(CultureInfo.InvariantCulture) : "";
    }
}
