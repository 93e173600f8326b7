using Varno.Game.Rooms;

namespace Varno.Desktop;

/// <summary>Who fights whom, with several on each side. It needs the game's tables and pictures.</summary>
internal sealed class ShowroomVersus : Component
{
    private static readonly string[] Names = ["Mirela", "Oskar", "Runa the Patient", "Ambra", "Nilo", "Zuzana"];

    /// <summary>Before the page looks for them.</summary>
    protected override void OnCreated()
    {
        for (int i = 0; i < Names.Length; i++)
            VarnoBattleServerManager.Instance.ListMemberInfo.Add(new($"{i}", Names[i], (sbyte)(i % 2), new()
            {
                CharacterList = [new() { CharacterID = i + 1, Star = (sbyte)(i % 6), State = 1 }], MainWeaponInfo = new() { WeaponID = i + 1, Star = 2 }, SubWeaponInfo = new() { WeaponID = i == 4 ? 0 : i + 2 },
            }));
    }
}
