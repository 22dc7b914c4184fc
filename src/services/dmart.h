// The article data module: what article.h tells about an article, where the forms of this area take their rows from, and
// the fields through which one form hands a value to the next. Other areas include article.h, so a new field rebuilds none.
#pragma once
#include "article.h"

struct TfdmArt : ArticleData {
    // in the search, over the form that asks, at this code or with these words; empty when nothing was chosen
    QString pickArticle(const QString &typed);

    // ---- rows that several forms read
    const Source TArticulo{"TArticulo", "select * from ARTICULO where ARTI_COD = :COD"};
    const Source TArticuloPrecios{"TArticuloPrecios", "select * from PRECIOS_ARTICULO where ARTI_COD = :ARTI_COD"};
    const Source TDocxarti{"TDocxarti", "select * from ARTICULO_DOCUMENTOS where ARTI_COD = :COD"};
    const Source TFamilia{"TFamilia", "select * from FAMILIA_INVENTARIO order by FAIN_COD"};
    const Source TGrupos{"TGrupos", "select * from GRUPO_INVENTARIO where FAIN_COD = :FAIN_COD order by GRIN_COD"};
    const Source TSubgrupos{"TSubgrupos",
        "select * from SUBGRUPO_INVENTARIO where FAIN_COD = :FAIN_COD and GRIN_COD = :GRIN_COD order by SGIN_COD"};
    const Source TMarcas{"TMarcas", "select * from MARCAS order by MARC_NOM"};
    const Source TSubmarca{"TSubmarca", "select * from SUBMARCA where MARC_COD = :MARC_COD order by SUBM_COD"};
    const Source TTarifa{"TTarifa", "select * from TARIFA_IVA order by TAIV_COD"};
    const Source TListart{"TListart", "select * from LISTA_ARTICULOS order by LIAR_ID"};
    const Source TBodega{"TBodega", "select * from BODEGA order by BODE_NOM"};

    // ---- from form to form; the reader clears them unless said otherwise
    QString texto_buscar;                                 // words for the article search; stay until others come
    QString codigo_lista;                                 // the price list whose prices the search shows; stays
    QString articulo_ventas;
    bool rotulos_lista = false;                           // labels for a whole list, not for one article; stays
    Amount fila_rotulos;                                  // the first free row of their sheet
    // of the articles that their own forms show: whether a form beside one saved something since
    QMap<QString, bool> cambios_sin_replicar;
};
inline TfdmArt fdmArt;
