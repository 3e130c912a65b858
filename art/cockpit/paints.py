"""The cockpit's materials by name."""

from common.closeup import painted, worn_paint
from common.scene import glowing, principled


def materials():
    m = dict(
        panel=worn_paint('panel', (0.036, 0.039, 0.043), 0.52, 0.30, bare_share=0.40),
        panel2=worn_paint('panel2', (0.047, 0.051, 0.055), 0.55, 0.30, bare_share=0.35, seed=4),
        back=painted('back', (0.020, 0.021, 0.023), 0.7, grain=0.3),
        bezel=painted('bezel', (0.022, 0.023, 0.025), 0.46, grain=0.35, scale=30),
        hood=painted('hood', (0.030, 0.031, 0.033), 0.82, grain=0.9, scale=14, dirt=0.25),
        thread=principled('thread', (0.16, 0.16, 0.155), 0.8),
        wall=painted('wall', (0.040, 0.045, 0.047), 0.75, grain=0.8, scale=12),
        rubber=painted('rubber', (0.014, 0.014, 0.015), 0.62, grain=0.4),
        frame=painted('frame', (0.055, 0.058, 0.062), 0.5, grain=0.3, bare=(0.3, 0.31, 0.32), bare_share=0.1),
        grip=painted('grip', (0.032, 0.033, 0.035), 0.46, grain=0.45, scale=26, dirt=0.3),
        rubbergrip=painted('rubbergrip', (0.018, 0.018, 0.019), 0.62, grain=0.7, scale=26, dirt=0.3),
        steel=principled('steel', (0.48, 0.49, 0.50), 0.28, 0.95),
        screw=painted('screw', (0.16, 0.165, 0.17), 0.38, metal=0.8, scale=90, dirt=0.5),
        black=principled('black', (0.008, 0.008, 0.009), 0.5),
        gloss=principled('gloss', (0.005, 0.005, 0.006), 0.12),
        cap=painted('cap', (0.028, 0.029, 0.031), 0.42, grain=0.2),
        keycap=painted('keycap', (0.0095, 0.012, 0.0105), 0.34, grain=0.12, scale=40),
        screen=principled('screen', (0.0016, 0.0019, 0.0018), 0.2, 0, Specular_IOR_Level=0.08),
        lens=principled('lens', (0.008, 0.008, 0.010), 0.05, 0, Coat_Weight=1.0),
        face=principled('face', (0.010, 0.010, 0.011), 0.6),
        white=principled('white', (0.72, 0.72, 0.70), 0.5),
        red=painted('red', (0.44, 0.020, 0.014), 0.36, scale=30, dirt=0.3),
        yellow=painted('yellow', (0.62, 0.40, 0.035), 0.5, scale=40, dirt=0.3),
        yellowgrip=painted(
            'yellowgrip', (0.60, 0.38, 0.03), 0.40, scale=40, dirt=0.35, bare=(0.10, 0.09, 0.08), bare_share=0.25
        ),
        hatcap=painted('hatcap', (0.10, 0.105, 0.11), 0.4, scale=60),
        print=glowing('print', (0.66, 0.80, 0.70), 0.40),
        amberprint=glowing('amberprint', (1, 0.60, 0.12), 0.8),
        unlit=principled('unlit', (0.075, 0.078, 0.075), 0.5),
        lit=glowing('lit', (0.40, 1, 0.55), 1.4),
        green=glowing('green', (0.12, 1, 0.30), 2.2),
        amber=glowing('amber', (1, 0.50, 0.04), 2.8),
        readout=glowing('readout', (0.16, 1, 0.34), 1.7),
        rim=glowing('rim', (0.08, 1, 0.26), 1.5),
    )
    m['print'].node_tree.nodes['Principled BSDF'].inputs['Base Color'].default_value = (0.55, 0.58, 0.55, 1)
    m['wheel'] = principled('wheel', (0.36, 0.030, 0.022), 0.32, 0, Coat_Weight=0.3)
    return m
